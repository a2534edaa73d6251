import type { ComponentProps, ReactNode } from 'react';
import { Column, Line } from './Card';
import { IconSquare } from './IconRows';
import { Words } from './Words';

type IconTitleProps = ComponentProps<typeof IconSquare> & {
  title: string | null;
  text?: string | null;
  /** The most lines of the text. */
  lines?: number;
  /** Where it says what a card or a page is, and not what one of many rows is. */
  heading?: boolean;
  /** At the end of the line. */
  children?: ReactNode;
};

/** A picture in its square before a title and a line about it. */
export const IconTitle = ({ title, text, lines, heading, children, ...square }: IconTitleProps) => (
  <Line gap="md">
    <IconSquare {...square} />
    <Column>
      <Words heading={heading} size="md" bold={heading} strong>
        {title}
      </Words>
      {text ? (
        <Words size="sm" quiet lines={lines}>
          {text}
        </Words>
      ) : null}
    </Column>
    {children}
  </Line>
);
