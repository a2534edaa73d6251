import type { ComponentProps, ReactNode } from 'react';
import { Column, Line } from './Card';
import { IconSquare } from './IconRows';
import { Words } from './Words';

type IconTitleProps = ComponentProps<typeof IconSquare> & {
  title: string | null;
  text?: string | null;
  /** The most lines of the text. */
  lines?: number;
  /** Writes the title in capitals. */
  capitals?: boolean;
  /** True for the title of a card or a page, which is a heading for screen readers. False for a row among others. */
  heading?: boolean;
  /** Stands at the end of the line. */
  children?: ReactNode;
};

/** An icon in a coloured square, and beside it a title over a small text. */
export const IconTitle = ({ title, text, lines, capitals, heading, children, ...square }: IconTitleProps) => (
  <Line gap="md">
    <IconSquare {...square} />
    <Column>
      <Words heading={heading} size={capitals ? 'sm' : 'md'} bold={heading} strong capitals={capitals}>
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
