import * as Updates from 'expo-updates';

/** False in development and in builds without updates over the air. */
export const updatesEnabled: boolean = !__DEV__ && Updates.isEnabled;
export const runtimeVersion = Updates.runtimeVersion;

export const isUpdateAvailable = async () => (await Updates.checkForUpdateAsync()).isAvailable;
/** True when the downloaded version is not the one that is running now. */
export const downloadUpdate = async () => (await Updates.fetchUpdateAsync()).isNew;
export const restart = () => Updates.reloadAsync();
