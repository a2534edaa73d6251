// The kinds of observations, with their colours.

import { capitalised } from '@/ui/text';
import { Colors, Deep, Tones } from '@/ui/tokens';

const COLORS = {
  positive: [Tones.emerald.bg, Deep.green],
  concern: [Tones.amber.bg, Deep.amber],
  discipline: [Tones.rose.bg, '#BE123C'],
  academic: [Tones.blue.bg, Deep.blue],
  other: [Tones.slate.bg, Colors.textSecondary],
} as const;

export type ObservationType = keyof typeof COLORS;
const OBSERVATION_TYPES = Object.keys(COLORS) as ObservationType[];

/** The background and the text colour of a kind. A missing or unknown kind looks like "other". */
export const observationColors = (type: string | null | undefined) =>
  COLORS[OBSERVATION_TYPES.find((one) => one === type) ?? 'other'];

/** The chips of the filter: "All", and one for each kind. */
export const observationChips = ['all' as const, ...OBSERVATION_TYPES].map((value) => ({
  value,
  label: capitalised(value),
}));
