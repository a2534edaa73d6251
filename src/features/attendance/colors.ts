import { Colors, Deep, RoleColors, Tones, Vivid } from '@/ui/tokens';

/** The colours of the marks in figures and on buttons. The registers (`dayMarks`) and the calendars (`dayColors`) have others. */
export const presence = {
  present: Vivid.leaf,
  absent: Tones.red.icon,
  late: Colors.warning,
  unmarked: '#6B7280',
} as const;

/** The colours of the teachers' registers: a green that is dark enough for small words. */
export const REGISTER = { ...RoleColors.Teacher, primary: Deep.green };
