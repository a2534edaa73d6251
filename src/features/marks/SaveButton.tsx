/*
 * Draws a save button whose visible label changes during a save while `spoken` keeps the caller's
 * label. It comes alone or in a `FootBar`, with the same props.
 */
import Save from 'lucide-react-native/icons/save';
import { Button } from '@/ui/Button';
import { FootBar } from '@/ui/FootBar';

type SaveButtonProps = { label: string; onSave: () => unknown; saving: boolean; disabled?: boolean };

export const SaveButton = ({ label, onSave, saving, disabled }: SaveButtonProps) => (
  <Button
    label={saving ? 'Saving...' : label}
    spoken={label}
    icon={Save}
    busy={saving}
    disabled={disabled}
    onPress={onSave}
  />
);

export const SaveFooter = (button: SaveButtonProps) => (
  <FootBar>
    <SaveButton {...button} />
  </FootBar>
);
