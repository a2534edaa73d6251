import { StatusBar } from 'expo-status-bar';
import ArrowLeft from 'lucide-react-native/icons/arrow-left';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { IconButton } from '@/ui/Button';
import { Column, Line } from '@/ui/Card';
import { PageTitle } from '@/ui/PageTitle';
import { useScreenColors } from '@/ui/palette';
import { Colors, Radius, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { useGoBack } from './useGoBack';

type ModuleHeaderProps = {
  /** A small line above the title, such as the name of the module. */
  kicker: string;
  title: string;
  /** Replaces the title in the browser's tab if the title is a person's name, which the browser's history would keep. */
  tab?: string;
  subtitle?: string;
};

/** The header of a module's first screen and of those that it leads to. It leaves room for the status bar. */
export function ModuleHeader({ kicker, title, tab, subtitle }: ModuleHeaderProps) {
  const { primary } = useScreenColors();
  const { top } = useSafeAreaInsets();
  const goBack = useGoBack();
  return (
    <Line
      gap="md"
      style={{
        padding: Spacing.md,
        paddingTop: top + Spacing.md,
        paddingHorizontal: Spacing.base,
        borderBottomWidth: 1,
        borderColor: Colors.border,
        backgroundColor: Colors.surface,
      }}
    >
      <StatusBar style="dark" />
      <IconButton
        label="Back"
        icon={ArrowLeft}
        color={Colors.text}
        onPress={goBack}
        style={{ minWidth: 44, minHeight: 44, borderRadius: Radius.md, backgroundColor: Colors.surfaceAlt }}
      />
      <Column gap={0}>
        <Words size="xs" bold capitals color={primary}>
          {kicker}
        </Words>
        <PageTitle tab={tab} size="xl" bold>
          {title}
        </PageTitle>
        {subtitle ? (
          <Words size="sm" quiet>
            {subtitle}
          </Words>
        ) : null}
      </Column>
    </Line>
  );
}
