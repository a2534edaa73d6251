import { createContext, useContext } from 'react';
import { palettes } from '@/core/preferences';

/** The colours that the settings around a part have chosen. Everywhere else they are the light ones. */
export const Palette = createContext(palettes.light);
export const usePalette = () => useContext(Palette);
