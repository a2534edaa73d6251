import { createContext, useContext } from 'react';
import { StatusBar, useWindowDimensions } from 'react-native';
import { initialWindowMetrics, useSafeAreaInsets } from 'react-native-safe-area-context';
import { FIXED } from '@/platform/window';
import { Spacing } from './tokens';

/** How much space a page leaves free at its end. It is more where something floats over the lower edge, such as the tab bar. */
export const PageEnd = createContext<number>(Spacing.base);
/** The free space at the page's end, together with that of the phone's own buttons. */
export const usePageEnd = () => useContext(PageEnd) + useSafeAreaInsets().bottom;
/** The `PageEnd` of screens with the floating tab bar. */
export const OVER_TABS = 110;
/** The `PageEnd` of screens on which the assistant's button floats above the tab bar, at the right. */
export const OVER_ASSISTANT = 160;
/** The space that a card leaves free to the right of an important button, so that the assistant's floating button never covers it. */
export const useBesideAssistant = () => (useContext(PageEnd) === OVER_ASSISTANT ? 48 : 0);

/**
 * The height of the status bar, for messages that stand above all screens. Android doesn't know `initialWindowMetrics` yet when this file
 * is loaded before the first screen is laid out.
 */
export const WINDOW_TOP = initialWindowMetrics?.insets.top ?? StatusBar.currentHeight ?? 0;

/** The largest width of a page. Longer lines of text are hard to read. */
export const PAGE_WIDTH = 840;
/** The place of a message that nobody may miss: at the top of the screen, above everything else. */
export const AT_TOP = {
  position: FIXED,
  top: WINDOW_TOP + Spacing.sm,
  left: Spacing.base,
  right: Spacing.base,
  zIndex: 1000,
  maxWidth: PAGE_WIDTH - 2 * Spacing.base,
  marginHorizontal: 'auto',
} as const;
/** The width of a page in this window, for content whose size is calculated. */
export const usePageWidth = () => Math.min(useWindowDimensions().width, PAGE_WIDTH);
