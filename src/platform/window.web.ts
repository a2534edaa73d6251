import { Linking } from 'react-native';

/** A window of its own, which can't reach back into this one. */
export const openWindow = (page: string) => Linking.openURL(page);
