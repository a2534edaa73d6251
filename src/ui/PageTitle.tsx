import type { ComponentProps } from 'react';
import { usePageTitle } from '@/platform/usePageTitle';
import { Words } from './Words';

type PageTitleProps = ComponentProps<typeof Words> & {
  children: string;
  /** Of the whole page, where it isn't English. */
  language?: string;
  /** What the browser's tab says in place of a name, which would stay in the history on the disk. */
  tab?: string;
};

/** What a page is called: its first heading, and in browsers the name of the tab. */
export function PageTitle({ children: title, language, tab, ...words }: PageTitleProps) {
  usePageTitle(title, language, tab);
  return (
    <Words heading="page" {...words}>
      {title}
    </Words>
  );
}
