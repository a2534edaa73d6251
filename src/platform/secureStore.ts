// The phone's encrypted store, for what must survive a restart and nobody else may read, such as the refresh token.
export { deleteItemAsync, getItemAsync, setItemAsync } from 'expo-secure-store';
