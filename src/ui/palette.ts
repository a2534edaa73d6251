import { createContext, useContext } from 'react';
import { Colors, Deep, RoleColors } from './tokens';

/** The colours of backgrounds, texts and borders. Only the settings screens can be dark. */
export const palettes = {
  light: {
    background: Colors.background,
    surface: Colors.surface,
    surfaceAlt: Colors.surfaceAlt,
    text: Colors.text,
    secondaryText: Colors.textSecondary,
    muted: Deep.grey,
    border: Colors.border,
  },
  dark: {
    background: '#0B1120',
    surface: '#111827',
    surfaceAlt: '#1E293B',
    text: '#F8FAFC',
    secondaryText: '#CBD5E1',
    muted: '#94A3B8',
    border: '#334155',
  },
} as const;

type PaletteColors = Record<keyof typeof palettes.light, string>;

/** The palette around a component: the light one, unless a settings screen or a sheet gives another. */
export const Palette = createContext<PaletteColors>(palettes.light);
export const usePalette = () => useContext(Palette);

/** The app's own colours, which are also those of the students. Forms that several roles share use them for everybody. */
export const appColors = RoleColors.Student;

/** The colours of the screen around a component. The stack or the tabs of a role provide them, and some parts of screens have others. */
export const ScreenColors = createContext(appColors);
export const useScreenColors = () => useContext(ScreenColors);

/** The colour that a component was given, or else the main one of its screen. */
export function useColor(given: string | undefined) {
  const { primary } = useScreenColors();
  return given ?? primary;
}
