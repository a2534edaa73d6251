import { RoleGuard } from '@/core/RoleGuard';
import { admits } from '@/core/roles';
import { PlainStack } from '@/ui/PlainStack';

/** Whether the role, as the server wrote it, looks after the records of others. */
export const worksInOffice = (role: string) => admits.Principal(role) || admits.Staff(role) || admits.Admin(role);

/** Screens that show and change everybody's record: for principals, administrators and staff alone. */
export const OfficeStack = () => (
  <RoleGuard admit={worksInOffice}>
    <PlainStack />
  </RoleGuard>
);
