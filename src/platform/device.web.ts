import Constants from 'expo-constants';

/** False in every browser, also in that of a phone. */
export const isDevice: boolean = false;
export const osName: string | null =
  globalThis.navigator?.userAgent?.match(/Android|iPhone|iPad|Windows|Mac OS|Linux/)?.[0] ?? null;
export const modelName: string | null = null;
export const applicationId: string | null = null;
export const appVersion: string | null = Constants.expoConfig?.version ?? null;

/** A page can't find out the device's IP address. */
export const getIpAddressAsync = async () => '0.0.0.0';

/** Does what `crypto.randomUUID` does, which browsers offer only to pages with a certificate. */
export const randomUUID = () =>
  '10000000-1000-4000-8000-100000000000'.replace(/[018]/g, (digit) => {
    const [random = 0] = crypto.getRandomValues(new Uint8Array(1));
    return (Number(digit) ^ (random & (15 >> (Number(digit) / 4)))).toString(16);
  });

export const openSettings = async () => {};
