import { Colors, Tones } from '@/ui/tokens';

/** The teachers' green, dark enough for white words on it. */
export const DARK_GREEN = '#047857';

/** Who was there, in sums and on buttons. The registers and the months have colours of their own design. */
export const presence = {
  present: '#16A34A',
  absent: Tones.red.icon,
  late: Colors.warning,
  unmarked: '#6B7280',
} as const;
