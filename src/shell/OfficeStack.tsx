import { RoleGuard } from '@/core/RoleGuard';
import { admits } from '@/core/roles';
import { PlainStack } from '@/ui/PlainStack';
import { ScreenColors } from '@/ui/palette';
import { RoleColors, type RoleKey } from '@/ui/tokens';

/** Whether a role (in the server's spelling) looks after the records of others. */
export const worksInOffice = (role: string) => admits.Principal(role) || admits.Staff(role) || admits.Admin(role);

/** The layout of screens that show and change everybody's records. Only principals, administrators and staff may open them. */
export const officeStack = (colors: RoleKey) => () => (
  <RoleGuard admit={worksInOffice}>
    <ScreenColors value={RoleColors[colors]}>
      <PlainStack />
    </ScreenColors>
  </RoleGuard>
);
