// The headers of screens for which the role's stack has none.
import type { ComponentProps } from 'react';
import { RoleColors } from '@/ui/tokens';
import { QuickAccessHeader } from './QuickAccessHeader';

/**
 * `role` is left out because each wrapper sets it after the spread, so the caller can't pick the
 * colours of another role.
 */
type HeaderProps = Omit<ComponentProps<typeof QuickAccessHeader>, 'role'>;

export const PrincipalHeader = (props: HeaderProps) => <QuickAccessHeader {...props} role="Principal" />;
export const TeacherHeader = (props: HeaderProps) => <QuickAccessHeader {...props} role="Teacher" />;
export const ParentHeader = (props: HeaderProps) => <QuickAccessHeader {...props} role="Parent" />;
/**
 * The gradient follows the spread as well, so it wins over one that a caller passes.
 */
export const ManagementHeader = (props: HeaderProps) => (
  <QuickAccessHeader {...props} role="Management" gradient={RoleColors.Management.gradient} />
);
