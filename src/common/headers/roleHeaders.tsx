// For screens above which their role's stack shows no header.
import type { ComponentProps } from 'react';
import { RoleColors } from '@/ui/tokens';
import { QuickAccessHeader } from './QuickAccessHeader';

type HeaderProps = Omit<ComponentProps<typeof QuickAccessHeader>, 'role'>;

const principal = { role: 'Principal' } as const;
export const PrincipalHeader = (props: HeaderProps) => <QuickAccessHeader {...props} {...principal} />;

const teacher = { role: 'Teacher' } as const;
export const TeacherHeader = (props: HeaderProps) => <QuickAccessHeader {...props} {...teacher} />;

const parent = { role: 'Parent' } as const;
export const ParentHeader = (props: HeaderProps) => <QuickAccessHeader {...props} {...parent} />;

const management = { role: 'Management', gradient: RoleColors.Management.gradient } as const;
export const ManagementHeader = (props: HeaderProps) => <QuickAccessHeader {...props} {...management} />;
