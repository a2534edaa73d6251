import type { ReactElement, ReactNode } from 'react';
import { ScrollView, View } from 'react-native';
import { scrolledByKeys } from '@/platform/keys';
import { AboveKeyboard } from './AboveKeyboard';
import { PageNotes, useNoteRoom } from './Note';
import { PAGE_WIDTH, usePageEnd } from './pageEnd';
import { usePalette } from './palette';
import { ReloadControl } from './ReloadControl';
import { Spacing } from './tokens';

type PageProps = {
  /** Stays above while the rest scrolls. */
  header?: ReactNode;
  /** What a pull does: it asks the page's own questions again, or is a control of another kind. */
  reload?: (() => Promise<unknown>) | ReactElement;
  /** Of the control. */
  color?: string;
  gap?: keyof typeof Spacing;
  /** False where its parts reach from edge to edge. */
  padded?: boolean;
  children?: ReactNode;
};

/** One page to scroll through. It ends above the keyboard and the phone's own buttons, and a wide window doesn't stretch it. */
export function Page({ header, reload, color, gap = 'base', padded = true, children }: PageProps) {
  const { background } = usePalette();
  const pageEnd = usePageEnd();
  return (
    <View style={{ flex: 1, backgroundColor: background }}>
      {header}
      <AboveKeyboard>
        <ScrollView
          {...scrolledByKeys()}
          keyboardShouldPersistTaps="handled"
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
