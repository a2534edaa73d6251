import { createContext, useContext } from 'react';
import { StatusBar, useWindowDimensions } from 'react-native';
import { initialWindowMetrics, useSafeAreaInsets } from 'react-native-safe-area-context';
import { FIXED } from '@/platform/window';
import { Spacing } from './tokens';

/** What a page leaves free at its end; more where something floats over the lower edge. */
export const PageEnd = createContext<number>(Spacing.base);
/** The same, and the room of the phone's own buttons. */
export const usePageEnd = () => useContext(PageEnd) + useSafeAreaInsets().bottom;
/** What that is over the floating bar of the tabs. */
export const OVER_TABS = 110;
/** And over the assistant's button, which floats above that bar at the right. */
export const OVER_ASSISTANT = 160;
/** What buttons that change something at once leave free at the right of their card, so that it never lies over them. */
export const useBesideAssistant = () => (useContext(PageEnd) === OVER_ASSISTANT ? 48 : 0);

/**
 * The height of the status bar, for what has a window of its own, wherever the screen below begins. Android doesn't know its edges yet
 * when the app is read before the first screen is laid out.
 */
export const WINDOW_TOP = initialWindowMetrics?.insets.top ?? StatusBar.currentHeight ?? 0;

/** Lines that are longer are hard to follow. */
export const PAGE_WIDTH = 840;
/** Where a message stands that must be in sight: at the window's top, above everything else. */
export const AT_TOP = {
  position: FIXED,
  top: WINDOW_TOP + Spacing.sm,
  left: Spacing.base,
  right: Spacing.base,
  zIndex: 1000,
  maxWidth: PAGE_WIDTH - 2 * Spacing.base,
  marginHorizontal: 'auto',
} as const;
/** How wide a page is in this window, for what must be measured. */
export const usePageWidth = () => Math.min(useWindowDimensions().width, PAGE_WIDTH);
