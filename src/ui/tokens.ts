// The names of the app's colours, sizes and spaces. Screens use these instead of values of their own.

export const Colors = {
  primary: '#4338CA',
  primaryDark: '#3730A3',
  primaryLight: '#EEF2FF',
  primaryMid: '#C7D2FE',
  secondary: '#0EA5E9',
  secondaryLight: '#E0F2FE',
  accent: '#F59E0B',
  accentLight: '#FFFBEB',
  background: '#F4F6FB',
  surface: '#FFFFFF',
  surfaceAlt: '#F8FAFC',
  border: '#E2E8F0',
  borderFocus: '#93C5FD',
  textPrimary: '#0F172A',
  textSecondary: '#475569',
  textTertiary: '#94A3B8',
  text: '#0F172A',
  textMuted: '#94A3B8',
  textDisabled: '#CBD5E1',
  textOnPrimary: '#FFFFFF',
  success: '#10B981',
  successLight: '#ECFDF5',
  warning: '#F59E0B',
  warningLight: '#FFFBEB',
  error: '#EF4444',
  errorLight: '#FEF2F2',
  info: '#3B82F6',
  infoLight: '#EFF6FF',
  overlay: 'rgba(15, 23, 42, 0.5)',
  skeleton: '#E2E8F0',
  skeletonHighlight: '#F1F5F9',
} as const;

/** Bright colours for marks, states and grades. */
export const Vivid = {
  blue: '#007AFF',
  green: '#34C759',
  orange: '#FF9500',
  red: '#FF3B30',
  grey: '#8E8E93',
  leaf: '#16A34A',
  indigo: '#6366F1',
} as const;

/** Colours dark enough for small text on a light background, and for a background with white text. */
export const Deep = {
  blue: '#1D4ED8',
  green: '#047857',
  amber: '#B45309',
  red: '#B91C1C',
  violet: '#6D28D9',
  grey: '#64748B',
} as const;

export const Spacing = { xs: 4, sm: 8, md: 12, base: 16, lg: 20, xl: 24, '2xl': 32, '3xl': 48 } as const;

export const Radius = { sm: 8, md: 12, lg: 16, xl: 20, '2xl': 24, full: 9999 } as const;

/** `base` is the size of running text, smaller than `md`. */
export const FontSize = { xs: 11, sm: 12, base: 14, md: 16, lg: 18, xl: 20, '2xl': 24, '3xl': 28, '4xl': 32 } as const;

export const FontWeight = {
  regular: '400',
  medium: '500',
  semiBold: '600',
  semibold: '600',
  bold: '700',
  extraBold: '800',
} as const;

const shadow = (
  shadowColor: string,
  height: number,
  shadowOpacity: number,
  shadowRadius: number,
  elevation: number,
) => ({
  shadowColor,
  shadowOffset: { width: 0, height },
  shadowOpacity,
  shadowRadius,
  elevation,
});

export const Shadow = {
  sm: shadow('#0F172A', 1, 0.06, 3, 2),
  md: shadow('#0F172A', 2, 0.1, 6, 4),
  lg: shadow('#0F172A', 4, 0.14, 10, 8),
  primary: shadow('#4338CA', 4, 0.3, 8, 6),
} as const;

const roleColors = (primary: string, light: string, second: string) => ({
  primary,
  light,
  gradient: [primary, second] as const,
});

/** The colours of each role. Some keys differ from the role's name, such as `Parent` for the role "Parents". */
export const RoleColors = {
  Student: roleColors('#4338CA', '#EEF2FF', '#6366F1'),
  Teacher: roleColors('#059669', '#ECFDF5', '#10B981'),
  Parent: roleColors('#7C3AED', '#EDE9FE', '#8B5CF6'),
  Principal: roleColors('#DC2626', '#FEF2F2', '#EF4444'),
  Admin: roleColors('#D97706', '#FFFBEB', '#F59E0B'),
  Staff: roleColors('#0891B2', '#ECFEFF', '#06B6D4'),
  Management: roleColors('#0F766E', '#F0FDFA', '#14B8A6'),
};

export type RoleKey = keyof typeof RoleColors;

/** Adds an opacity to a colour like "#RRGGBB". `alpha` is two hex digits, such as "80" for half. */
export const tint = (color: string, alpha: string) => `${color}${alpha}`;

/** Darkens a colour like "#RRGGBB" until text in it can be read on a light background. A dark colour stays as it is. */
export function inkOf(color: string) {
  const parts = [1, 3, 5].map((at) => Number.parseInt(color.slice(at, at + 2), 16));
  const [red = 0, green = 0, blue = 0] = parts.map((part) => (part / 255) ** GAMMA);
  const light = 0.2126 * red + 0.7152 * green + 0.0722 * blue;
  if (!(light > INK_LIGHT)) return color;
  const share = (INK_LIGHT / light) ** (1 / GAMMA);
  return `#${parts
    .map((part) =>
      Math.floor(part * share)
        .toString(16)
        .padStart(2, '0'),
    )
    .join('')}`;
}
/** The exponent that turns a colour's parts into the light they give. */
const GAMMA = 2.2;
/** How bright a text may be, from 0 to 1. A brighter one would be hard to read on a pale tint of its own colour (a contrast below 4.5). */
const INK_LIGHT = 0.128;

/** A light background, and two colours to use on it: one for icons, and a darker one for text. */
const tone = (bg: string, icon: string, ink: string) => ({ bg, icon, ink });

export const Tones = {
  indigo: tone('#EEF2FF', '#4338CA', '#3730A3'),
  amber: tone('#FEF3C7', '#D97706', '#92400E'),
  emerald: tone('#D1FAE5', '#059669', '#065F46'),
  rose: tone('#FFE4E6', '#E11D48', '#9F1239'),
  blue: tone('#DBEAFE', '#2563EB', '#1E40AF'),
  sky: tone('#E0F2FE', '#0369A1', '#075985'),
  violet: tone('#EDE9FE', '#7C3AED', '#5B21B6'),
  fuchsia: tone('#FAE8FF', '#A21CAF', '#86198F'),
  cyan: tone('#ECFEFF', '#0891B2', '#155E75'),
  teal: tone('#CCFBF1', '#0D9488', '#115E59'),
  red: tone('#FEF2F2', '#DC2626', '#991B1B'),
  orange: tone('#FFEDD5', '#EA580C', '#9A3412'),
  slate: tone('#F1F5F9', '#475569', '#334155'),
} as const;

export type Tone = keyof typeof Tones;

/** The background and the icon's colour of a tone, for designs that give the text the icon's colour. */
export const pairOf = (tone: Tone) => [Tones[tone].bg, Tones[tone].icon] as const;
