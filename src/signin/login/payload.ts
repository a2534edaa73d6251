import type { Credentials } from '@/core/auth';
import { isAdministrator } from '@/core/roles';
import { latinDigits } from '@/ui/text';
import { getDeviceId } from './device';

type Typed = { password: string; source: string; email?: string; uniqueId?: string };

/** What is sent to sign in. Administrators sign in with their e-mail address, all others with an id. Nepali digits become Latin ones. */
export async function buildPayload({ password, source, email, uniqueId }: Typed): Promise<Credentials> {
  const device = await getDeviceId();
  return isAdministrator(source)
    ? { ...device, password, source: 'admin', email: email && latinDigits(email).trim() }
    : { ...device, password, source, uniqueId: uniqueId && latinDigits(uniqueId).trim() };
}
