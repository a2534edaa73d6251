import Save from 'lucide-react-native/icons/save';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Button } from '@/ui/Button';
import { Colors, Shadow, Spacing } from '@/ui/tokens';
import { TEACHER_GREEN } from './colors';

type SaveButtonProps = { label: string; onSave: () => unknown; saving: boolean; disabled?: boolean };

export const SaveButton = ({ label, onSave, saving, disabled }: SaveButtonProps) => (
  <Button
    label={saving ? 'Saving...' : label}
    spoken={label}
    icon={Save}
    color={TEACHER_GREEN}
    busy={saving}
    disabled={disabled}
    onPress={onSave}
  />
);

/** Below a grid, always in reach. */
export const SaveFooter = (button: SaveButtonProps) => (
  <View
    style={{
      ...Shadow.md,
      padding: Spacing.md,
      paddingBottom: Math.max(useSafeAreaInsets().bottom, Spacing.md),
      backgroundColor: Colors.surface,
    }}
  >
    <SaveButton {...button} />
  </View>
);
