// A page has no access to the reader of a device.
export const isBiometricSupported = async () => false;
export const getBiometricLabel = async () => 'Fingerprint';
export const authenticateBiometric = async (_promptMessage: string) => false;
