import type { ComponentProps } from 'react';
import { usePageTitle } from '@/platform/usePageTitle';
import { Words } from './Words';

type PageTitleProps = ComponentProps<typeof Words> & {
  children: string;
  /** The language of the page, if it isn't English. */
  language?: string;
  /** Replaces a title that is a person's name in the browser's tab, since the browser's history would keep the name on the disk. */
  tab?: string;
};

/** The title of a page. It is the main heading, and in browsers also the text of the tab. */
export function PageTitle({ children: title, language, tab, ...words }: PageTitleProps) {
  usePageTitle(title, language, tab);
  return (
    <Words heading="page" {...words}>
      {title}
    </Words>
  );
}
