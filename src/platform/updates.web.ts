// A page is new whenever it is loaded.
export const updatesEnabled: boolean = false;
export const runtimeVersion: string | null = null;

export const isUpdateAvailable = async () => false;
export const downloadUpdate = async () => false;
export const restart = async () => location.reload();
