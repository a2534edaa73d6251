import { createContext } from 'react';

export { RefreshControl, type RefreshControlProps } from 'react-native';

/** Whether the bar above has a refresh button. Only browsers need to know: on phones every list is pulled to refresh it. */
export const RefreshedAbove = createContext(false);
