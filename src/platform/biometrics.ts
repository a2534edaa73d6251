import * as LocalAuthentication from 'expo-local-authentication';

/** True when the phone can read a finger or a face, and knows one. */
export async function isBiometricSupported(): Promise<boolean> {
  const answers = await Promise.all([LocalAuthentication.hasHardwareAsync(), LocalAuthentication.isEnrolledAsync()]);
  return answers.every(Boolean);
}

export async function getBiometricLabel(): Promise<string> {
  const kinds = await LocalAuthentication.supportedAuthenticationTypesAsync();
  return kinds.includes(LocalAuthentication.AuthenticationType.FACIAL_RECOGNITION) ? 'Face ID' : 'Fingerprint';
}

/** Asks for the finger, the face or the phone's own passcode. True only when the phone has recognised the person. */
export async function authenticateBiometric(promptMessage: string): Promise<boolean> {
  const { success } = await LocalAuthentication.authenticateAsync({
    promptMessage,
    cancelLabel: 'Cancel',
    disableDeviceFallback: false,
  });
  return success;
}
