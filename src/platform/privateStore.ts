import AsyncStorage from '@react-native-async-storage/async-storage';

/** What somebody has typed and not sent yet, for nobody else to read. */
export const privateStore: Pick<typeof AsyncStorage, 'getItem' | 'setItem' | 'removeItem'> = AsyncStorage;

/** A phone keeps it for each of its people. */
export const leaveTo = (_person: string) => {};
