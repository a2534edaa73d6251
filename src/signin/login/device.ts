import { safeStorage } from '@/core/storage';
import { applicationId, getIpAddressAsync, modelName, osName, randomUUID } from '@/platform/device';

export type DeviceInfo = { deviceId: string; ip: string; userAgent: string; os: string; deviceType: string };

const KEY = 'device-id';

/** What each login tells the server about this phone. The id is stored the first time, and stays the same. */
export async function getDeviceId(): Promise<DeviceInfo> {
  const known = await safeStorage.getItemAsync(KEY);
  const ip = await getIpAddressAsync();
  const deviceId = known || applicationId || randomUUID();
  if (!known) await safeStorage.setItemAsync(KEY, deviceId);
  return { deviceId, ip, userAgent: '', os: osName || 'Unknown', deviceType: modelName || 'Unknown' };
}

export type DomainSchool = { schoolId: string; logo: string; name: string };

/** The school that belongs to the address of a web app. On a phone the app has no address, so the build names the school. */
export const resolveDomainSchool = async (): Promise<DomainSchool | null> => null;
