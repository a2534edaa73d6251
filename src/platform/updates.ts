import * as Updates from 'expo-updates';

/** False in development and in builds without updates over the air. */
export const updatesEnabled: boolean = !__DEV__ && Updates.isEnabled;
export const runtimeVersion = Updates.runtimeVersion;

export const isUpdateAvailable = async () => (await Updates.checkForUpdateAsync()).isAvailable;
/** True when the downloaded version is another one than the app runs now. */
export const downloadUpdate = async () => (await Updates.fetchUpdateAsync()).isNew;
export const restart = () => Updates.reloadAsync();
