import Save from 'lucide-react-native/icons/save';
import type { ReactNode } from 'react';
import { ActivityIndicator, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { type Icon, IconButton } from '@/ui/Button';
import { useScreenColors } from '@/ui/palette';
import { Colors, Shadow, Spacing } from '@/ui/tokens';

type RoundButtonProps = { label: string; icon: Icon; color: string; disabled: boolean; onPress: () => unknown };

export const RoundButton = ({ color, disabled, ...rest }: RoundButtonProps) => (
  <IconButton
    {...rest}
    size={26}
    color={Colors.textOnPrimary}
    disabled={disabled}
    style={{ ...Shadow.md, width: 56, height: 56, borderRadius: 28, backgroundColor: disabled ? '#B0B0B0' : color }}
  />
);

type SaveBarProps = {
  saving: boolean;
  disabled: boolean;
  onSave: () => unknown;
  /** More round buttons, to the left of the save button. */
  children?: ReactNode;
};

/** The bar below a register. Its save button is at the right end, so that it doesn't move when other buttons appear. */
export function SaveBar({ saving, disabled, onSave, children }: SaveBarProps) {
  const { primary } = useScreenColors();
  const { bottom } = useSafeAreaInsets();
  return (
    <View
      style={{
        flexDirection: 'row-reverse',
        gap: Spacing.xl,
        paddingHorizontal: Spacing.xl,
        paddingTop: Spacing.sm,
        paddingBottom: Math.max(bottom, 10) + 4,
      }}
    >
      <RoundButton
        label="Save attendance"
        icon={saving ? ActivityIndicator : Save}
        color={primary}
        disabled={disabled || saving}
        onPress={onSave}
      />
      {children}
    </View>
  );
}
