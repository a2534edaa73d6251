import { Colors, Vivid } from '@/ui/tokens';

/** The words that colour a day; whatever else a server writes leaves it grey. */
export const AttendanceStatus = { present: 'present', absent: 'absent', late: 'late' } as const;
export type AttendanceStatus = keyof typeof AttendanceStatus;

/** Ground and ink of a day in the month and of a slice in the pie. */
export const dayColors = {
  present: [Vivid.green, Colors.textOnPrimary],
  absent: [Vivid.red, Colors.textOnPrimary],
  late: ['#FFCC00', '#000000'],
  none: ['#E5E5EA', '#333333'],
} as const;
