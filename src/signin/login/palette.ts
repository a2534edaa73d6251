import { Colors, Vivid } from '@/ui/tokens';

/** The background of the login's views, as one colour and as a gradient. */
export const GROUND = Colors.primaryDark;
export const GROUND_GRADIENT = {
  colors: [GROUND, Colors.primary, Vivid.indigo],
  start: { x: 0, y: 0 },
  end: { x: 1, y: 1 },
} as const;
