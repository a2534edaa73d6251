import type { Tone } from '@/ui/tokens';

/** The colour of a notice by its priority. */
export const NOTICE_PRIORITY_COLORS = new Map<string | undefined, Tone>([
  ['high', 'rose'],
  ['medium', 'amber'],
  ['low', 'emerald'],
]);
export const priorityTone = (priority: string | null, other: Tone = 'emerald') =>
  NOTICE_PRIORITY_COLORS.get(priority?.toLowerCase()) ?? other;
