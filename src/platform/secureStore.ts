// What must survive a restart and be read by nobody else.
export { deleteItemAsync, getItemAsync, setItemAsync } from 'expo-secure-store';
