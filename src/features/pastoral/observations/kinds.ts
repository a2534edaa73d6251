// The kinds of observations, as teachers, principals and parents see them.

import { capitalised } from '@/ui/text';
import { Colors, Tones } from '@/ui/tokens';

const COLORS = {
  positive: ['#D1FAE5', '#047857'],
  concern: ['#FEF3C7', '#B45309'],
  discipline: ['#FFE4E6', '#BE123C'],
  academic: ['#DBEAFE', '#1D4ED8'],
  other: [Tones.slate.bg, Colors.textSecondary],
} as const;

export type ObservationType = keyof typeof COLORS;
export const OBSERVATION_TYPES = Object.keys(COLORS) as ObservationType[];

/** Ground and ink of a kind; a missing one, or one that the app doesn't know, looks like "other". */
export const observationColors = (type: string | null | undefined) =>
  COLORS[OBSERVATION_TYPES.find((one) => one === type) ?? 'other'];

/** Chips for all kinds and for each. */
export const observationChips = ['all' as const, ...OBSERVATION_TYPES].map((value) => ({
  value,
  label: capitalised(value),
}));
