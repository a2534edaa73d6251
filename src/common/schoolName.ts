/*
 * Finds the school's name in either place of the user's record, or else gives `unknown`.
 */
import type { UserRecord } from '@/core/tokens';
import { firstText } from '@/ui/text';

type User = (UserRecord & { school?: { name?: string | null } | null }) | null;

export const schoolName = (user: User, unknown = 'Kelvra School') =>
  firstText(user?.schoolName, user?.school?.name, unknown);
