/*
 * Turns a phone number as written into a call, and offers that as a round icon button that renders
 * nothing without a phone.
 */
import Phone from 'lucide-react-native/icons/phone';
import { dial } from '@/core/links';
import { IconButton } from '@/ui/Button';
import { tell } from '@/ui/dialogs';
import { latinDigits } from '@/ui/text';
import { RoleColors } from '@/ui/tokens';

const SHORTEST = 5;

/** Dials a phone number, which may be written with spaces, dashes or Nepali digits. */
export function call(phone: string) {
  // Digits are converted first, because `\d` matches just 0 to 9 and would drop Nepali ones:
  // "९८४१-२३" becomes "984123".
  const number = latinDigits(phone).replace(/[^\d+]/g, '');
  // A plus is dialled but not counted: "+9841" has four digits and is refused.
  if (number.replaceAll('+', '').length < SHORTEST)
    return tell('Phone unavailable', 'A valid phone number is not available.');
  return dial(number, { refused: ['Calling unavailable', 'This device cannot open the phone dialer.'] });
}

const { primary, light } = RoleColors.Teacher;
type Text = string | null | undefined;

export const CallButton = ({ phone, name }: { phone: Text; name: Text }) =>
  phone ? (
    <IconButton
      label={`Call ${name || phone}`}
      icon={Phone}
      color={primary}
      onPress={() => call(phone)}
      style={{ minWidth: 44, minHeight: 44, borderRadius: 22, backgroundColor: light }}
    />
  ) : null;
