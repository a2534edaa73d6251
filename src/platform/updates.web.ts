// A browser gets the newest version whenever it loads the page, so there are no updates to look for.
export const updatesEnabled: boolean = false;
export const runtimeVersion: string | null = null;

export const isUpdateAvailable = async () => false;
export const downloadUpdate = async () => false;
export const restart = async () => location.reload();
