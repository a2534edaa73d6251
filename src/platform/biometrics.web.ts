// A page can't use the device's fingerprint reader or face recognition.
export const isBiometricSupported = async () => false;
export const getBiometricLabel = async () => 'Fingerprint';
export const authenticateBiometric = async (_promptMessage: string) => false;
