import { createContext } from 'react';

export { RefreshControl, type RefreshControlProps } from 'react-native';

/** Whether a bar above the screen refreshes it. Phones refresh by a pull everywhere. */
export const RefreshedAbove = createContext(false);
