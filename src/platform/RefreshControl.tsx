import { createContext } from 'react';

export { RefreshControl, type RefreshControlProps } from 'react-native';

/** Whether the screen has a button that refreshes it. Phones refresh by a pull everywhere. */
export const RefreshedAbove = createContext(false);
