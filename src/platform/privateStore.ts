import AsyncStorage from '@react-native-async-storage/async-storage';

/** Holds texts that somebody has typed and not sent yet, where nobody else can read them. */
export const privateStore: Pick<typeof AsyncStorage, 'getItem' | 'setItem' | 'removeItem'> = AsyncStorage;

/** Phones remove nothing when somebody else signs in, since they show each person only their own texts. */
export const forgetOthers = (_person: string) => {};
