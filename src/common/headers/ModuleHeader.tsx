import { StatusBar } from 'expo-status-bar';
import ArrowLeft from 'lucide-react-native/icons/arrow-left';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { IconButton } from '@/ui/Button';
import { Column, Line } from '@/ui/Card';
import { PageTitle } from '@/ui/PageTitle';
import { Colors, Radius, RoleColors, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { useGoBack } from './useGoBack';

type ModuleHeaderProps = {
  /** Over the title: whose module it is, or which one. */
  kicker: string;
  title: string;
  /** See `PageTitle`. */
  tab?: string;
  subtitle?: string;
  /** Of the kicker. */
  color?: string;
};

/** The header of a module's hub and of its screens. It stands at the top edge and keeps clear of the status bar itself. */
export function ModuleHeader({ kicker, title, tab, subtitle, color = RoleColors.Admin.primary }: ModuleHeaderProps) {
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
        <Words size="xs" bold capitals color={color}>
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
