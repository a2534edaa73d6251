import type { ComponentProps } from 'react';
import { QuickAccessHeader } from '@/shell/QuickAccessHeader';

const colors = { role: 'Principal' } as const;

/** The principal's stack gives its attendance screens no header, since administrators and staff open them too. */
export const PrincipalHeader = (props: Omit<ComponentProps<typeof QuickAccessHeader>, 'role'>) => (
  <QuickAccessHeader {...props} {...colors} />
);
