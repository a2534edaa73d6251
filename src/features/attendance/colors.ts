import { Colors, Tones, Vivid } from '@/ui/tokens';

/** The colours of the marks in figures and on buttons. The registers (`dayMarks`) and the calendars (`dayColors`) have others. */
export const presence = {
  present: Vivid.leaf,
  absent: Tones.red.icon,
  late: Colors.warning,
  unmarked: '#6B7280',
} as const;
