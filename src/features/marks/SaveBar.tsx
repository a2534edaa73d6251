/*
 * Draws a save button in a padded strip that stays clear of the screen's bottom inset. The caller
 * owns the save and tells the strip when one is running.
 */
import Save from 'lucide-react-native/icons/save';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Button } from '@/ui/Button';
import { Colors, Shadow, Spacing } from '@/ui/tokens';
import { GREEN } from './MarksGrid';

type SaveBarProps = { label: string; onSave: () => unknown; saving: boolean; disabled?: boolean };

/** Below a grid, always in reach. */
export function SaveBar({ label, onSave, saving, disabled }: SaveBarProps) {
  // Used below as a minimum, not added to the padding: without an inset the strip still gets
  // `Spacing.md`.
  const { bottom } = useSafeAreaInsets();
  return (
    <View
      style={{
        ...Shadow.md,
        padding: Spacing.md,
        paddingBottom: Math.max(bottom, Spacing.md),
        backgroundColor: Colors.surface,
      }}
    >
      <Button
        label={label}
        busyLabel="Saving..."
        icon={Save}
        color={GREEN}
        busy={saving}
        disabled={disabled}
        onPress={onSave}
      />
    </View>
  );
}
