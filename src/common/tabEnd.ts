import { createContext, useContext } from 'react';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

/** Above it some roles have the assistant's button. */
export const TabEnd = createContext(110);
/** The room that a tab leaves free at the end of its page, since the bar floats over it. */
export const useTabEnd = () => useContext(TabEnd) + useSafeAreaInsets().bottom;
