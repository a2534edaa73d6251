// For screens above which their role's stack shows no header.
import type { ComponentProps } from 'react';
import { QuickAccessHeader } from './QuickAccessHeader';

type HeaderProps = Omit<ComponentProps<typeof QuickAccessHeader>, 'role'>;

const principal = { role: 'Principal' } as const;
export const PrincipalHeader = (props: HeaderProps) => <QuickAccessHeader {...props} {...principal} />;

const teacher = { role: 'Teacher' } as const;
export const TeacherHeader = (props: HeaderProps) => <QuickAccessHeader {...props} {...teacher} />;
