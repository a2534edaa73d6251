import type { OperationVariables } from '@apollo/client';
import ChevronLeft from 'lucide-react-native/icons/chevron-left';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { useState } from 'react';
import { Button } from '@/ui/Button';
import { Line } from '@/ui/Card';
import { Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { useAsk, useAsker } from './ask';
import type { Paged } from './paged';
import { countIn } from './pages';

/** A list that shows one page at a time. `PageBar` has the buttons for the other pages. */
export function useNumberedPages<Data, Vars extends OperationVariables, Row>({
  query,
  filters,
  page,
  size,
  read,
  ...rest
}: Paged<Data, Vars, Row>) {
  const list = JSON.stringify([useAsker(), filters]);
  const [chosen, choose] = useState({ list, number: 1 });
  // When the filters change, the list begins again at the first page.
  if (chosen.list !== list) choose({ list, number: 1 });
  const number = chosen.list === list ? chosen.number : 1;
  const { data, ...asked } = useAsk({ query, variables: { ...filters, ...page(number) } as Vars, ...rest });
  const answer = data && read(data);
  const rows = answer?.rows ?? [];

  // The total and the number of pages are kept from the last answer while the next page is on its way.
  const [held, hold] = useState<{ list: string; total?: number; pages: number }>();
  let { total, pages } = held?.list === list ? held : { total: undefined, pages: 1 };
  if (answer) {
    total = countIn(answer.total, rows.length && (number - 1) * size + rows.length);
    // Without a total, another page may follow a full one.
    pages = total === undefined ? number + Number(rows.length >= size) : Math.max(1, Math.ceil(total / size));
    if (held?.list !== list || held.total !== total || held.pages !== pages) hold({ list, total, pages });
    // The last page may be gone, such as after its only row was deleted.
    if (number > pages) choose({ list, number: pages });
  }

  return {
    ...asked,
    data,
    rows,
    total,
    number,
    pages,
    turn: (to: number) => choose({ list, number: Math.min(Math.max(to, 1), pages) }),
  };
}

type PageBarProps = {
  list: { number: number; pages: number; turn: (to: number) => void };
  /** Says "Prev" in place of "Previous", and "1 / 4" in place of "Page 1 of 4". */
  short?: boolean;
};

/** The number of the page, between the buttons for the page before and the page after. Nothing if there is only one page. */
export const PageBar = ({ list: { number, pages, turn }, short }: PageBarProps) =>
  pages > 1 ? (
    <Line apart style={{ padding: Spacing.sm }}>
      <Button
        look="plain"
        label={short ? 'Prev' : 'Previous'}
        icon={ChevronLeft}
        disabled={number === 1}
        onPress={() => turn(number - 1)}
      />
      <Words aria-live="polite" size="sm" quiet>
        {short ? `${number} / ${pages}` : `Page ${number} of ${pages}`}
      </Words>
      <Button
        look="plain"
        label="Next"
        icon={ChevronRight}
        disabled={number === pages}
        onPress={() => turn(number + 1)}
      />
    </Line>
  ) : null;
