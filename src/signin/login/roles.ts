/*
 * Defines how each role looks in the login and matches role texts from outside to these
 * definitions. Both lookups normalise the text first and return the shared objects from ROLES, so
 * callers can compare roles by identity.
 */
import BookOpen from 'lucide-react-native/icons/book-open';
import Briefcase from 'lucide-react-native/icons/briefcase';
import Building2 from 'lucide-react-native/icons/building-2';
import Crown from 'lucide-react-native/icons/crown';
import GraduationCap from 'lucide-react-native/icons/graduation-cap';
import Shield from 'lucide-react-native/icons/shield';
import Users from 'lucide-react-native/icons/users';
import { normalizeRoleValue, type UserRole } from '@/core/roles';
import type { Icon } from '@/ui/Button';
import { Colors, RoleColors, Tones, Vivid } from '@/ui/tokens';

export type RoleDefinition = {
  value: UserRole;
  label: string;
  icon: Icon;
  gradient: readonly [string, string];
  light: string;
  color: string;
};

/**
 * The label falls back to the value. Parents passes its own, since its chip says Parent.
 */
const role = (
  value: UserRole,
  icon: Icon,
  gradient: RoleDefinition['gradient'],
  light: string,
  color: string,
  label: string = value,
): RoleDefinition => ({ value, label, icon, gradient, light, color });

/**
 * Has a name of its own because getRoleDefinition returns it for a text that matches no role.
 */
export const STUDENT = role(
  'Student',
  GraduationCap,
  [Colors.primaryDark, Vivid.indigo],
  Colors.primaryLight,
  Colors.primary,
);

const management = RoleColors.Management;

/** The roles in the order of their chips. The colours are only for the login. */
const ROLES = [
  STUDENT,
  role('Teacher', BookOpen, [Tones.emerald.ink, Colors.success], Colors.successLight, Tones.emerald.icon),
  role('Parents', Users, [Tones.violet.ink, RoleColors.Parent.gradient[1]], '#F5F3FF', Tones.violet.icon, 'Parent'),
  role('Admin', Shield, ['#1E3A8A', Tones.blue.icon], Colors.infoLight, Tones.blue.icon),
  role('Staff', Briefcase, [Tones.amber.ink, Colors.warning], Colors.warningLight, Tones.amber.icon),
  role('Principal', Crown, [Tones.red.ink, Colors.error], Colors.errorLight, Tones.red.icon),
  role('Management', Building2, management.gradient, management.light, management.primary),
];

export const ALL_ROLES = ROLES.map(({ value }) => value);

export const getRoleDefinition = (text: string | null | undefined) =>
  ROLES.find(({ value }) => value === normalizeRoleValue(text)) ?? STUDENT;

/** The roles that a school lets in: it sends a list of them, or an object that says true or false for each. */
export function enabledRoles(setting: unknown) {
  // Brings both forms to pairs of name and flag: ["student"] becomes [["student", true]]. A
  // string, null or another plain value yields no pairs, so no role is let in.
  const entries: [unknown, unknown][] = Array.isArray(setting)
    ? setting.map((name) => [name, true])
    : Object.entries(setting && typeof setting === 'object' ? setting : {});
  // Filtering ROLES keeps the order of the chips and drops unknown and repeated names. The first
  // pair that matches a role decides, and only with exactly true.
  return ROLES.filter(
    ({ value }) =>
      entries.find(([name]) => typeof name === 'string' && normalizeRoleValue(name) === value)?.[1] === true,
  );
}
