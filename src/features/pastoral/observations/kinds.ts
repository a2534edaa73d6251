// The kinds of observations, as teachers, principals and parents see them.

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

/** Ground and ink of a kind; a missing one, or one that the app doesn't know, looks like "other". */
export const observationColors = (type: string | null | undefined) =>
  COLORS[OBSERVATION_TYPES.find((one) => one === type) ?? 'other'];

/** Chips for all kinds and for each. */
export const observationChips = ['all' as const, ...OBSERVATION_TYPES].map((value) => ({
  value,
  label: capitalised(value),
}));
