import { Colors, Tones, Vivid } from '@/ui/tokens';

/** Who was there, in sums and on buttons. The registers and the months have colours of their own design. */
export const presence = {
  present: Vivid.leaf,
  absent: Tones.red.icon,
  late: Colors.warning,
  unmarked: '#6B7280',
} as const;
