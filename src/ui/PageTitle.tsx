import type { ComponentProps } from 'react';
import { usePageTitle } from '@/platform/usePageTitle';
import { Words } from './Words';

/** What a page is called: its first heading, and in browsers the name of the tab. */
export function PageTitle({ children: title, ...words }: ComponentProps<typeof Words> & { children: string }) {
  usePageTitle(title);
  return (
    <Words heading="page" {...words}>
      {title}
    </Words>
  );
}
