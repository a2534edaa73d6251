import type { ReactElement, ReactNode } from 'react';
import { View } from 'react-native';
import { scrolledByKeys } from '@/platform/keys';
import { AboveKeyboard } from './AboveKeyboard';
import { PageNotes, useNoteRoom } from './Note';
import { PAGE_WIDTH, usePageEnd } from './pageEnd';
import { usePalette } from './palette';
import { ReloadControl } from './ReloadControl';
import { ScrollView } from './scrolling';
import { Spacing } from './tokens';

type PageProps = {
  /** Stays at the top while the rest scrolls. */
  header?: ReactNode;
  /** Loads the page's data again when it is pulled down. A refresh control of the caller's own may stand here instead. */
  reload?: (() => Promise<unknown>) | ReactElement;
  /** The colour of the refresh control. */
  color?: string;
  gap?: keyof typeof Spacing;
  /** False for content that reaches from edge to edge. */
  padded?: boolean;
  children?: ReactNode;
};

/** A screen's page, which scrolls. It ends above the keyboard and the phone's own buttons, and a wide window doesn't stretch it. */
export function Page({ header, reload, color, gap = 'base', padded = true, children }: PageProps) {
  const { background } = usePalette();
  const pageEnd = usePageEnd();
  return (
    <View style={{ flex: 1, backgroundColor: background }}>
      {header}
      <AboveKeyboard>
        <ScrollView
          {...scrolledByKeys()}
          refreshControl={typeof reload === 'function' ? <ReloadControl reload={reload} color={color} /> : reload}
          style={{ flex: 1 }}
          contentContainerStyle={{
            flexGrow: 1,
            alignSelf: 'center',
            width: '100%',
            maxWidth: PAGE_WIDTH,
            ...(padded && { gap: Spacing[gap], padding: Spacing.base }),
            paddingBottom: pageEnd + useNoteRoom(),
          }}
        >
          {children}
        </ScrollView>
        <PageNotes bottom={pageEnd} />
      </AboveKeyboard>
    </View>
  );
}
