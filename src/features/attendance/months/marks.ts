import { Colors, Vivid } from '@/ui/tokens';

const STATUSES = ['present', 'absent', 'late'] as const;
export type AttendanceStatus = (typeof STATUSES)[number];
/** The status that gives a day its colour. A day with another word from the server, such as "leave", stays grey. */
export const statusIn = (word: string | null | undefined) => STATUSES.find((one) => one === word?.toLowerCase());

/** The background and the text colour of the days in the calendar. The slices of the pie chart have the same backgrounds. */
export const dayColors = {
  present: [Vivid.green, Colors.textOnPrimary],
  absent: [Vivid.red, Colors.textOnPrimary],
  late: ['#FFCC00', '#000000'],
  none: ['#E5E5EA', '#333333'],
} as const;
