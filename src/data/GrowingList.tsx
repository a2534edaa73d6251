import type { ErrorLike } from '@apollo/client';
import { type ComponentProps, isValidElement, type ReactElement } from 'react';
import { type Failure, FailureCard } from '@/ui/ErrorScreen';
import { List, type ListProps } from '@/ui/List';
import { Placeholder } from '@/ui/Placeholder';
import { type Answer, explain, Outdated } from './ask';
import { ListFoot } from './paged';

type GrowingListProps<Row> = Pick<ListProps<Row>, 'id' | 'row' | 'header' | 'top' | 'end' | 'color' | 'reload'> & {
  /** What `usePagedList` gives. */
  list: {
    rows: readonly Row[];
    loading: boolean;
    failed: boolean;
    trouble?: ErrorLike;
    more: boolean;
    loadingMore: boolean;
    failure?: ErrorLike;
    loadMore: (again?: boolean) => unknown;
    see?: ListProps<Row>['onSee'];
    restart: () => Promise<unknown>;
  };
  waiting?: string;
  /** Shown when it is certain that there are no rows: a `Placeholder`, or a view of the screen's own. */
  empty: ComponentProps<typeof Placeholder> | ReactElement;
  /** The list's own words for a failure. */
  failure?: Failure;
};

/** Makes the `list` for an answer that comes whole, without pages. A screen that reloads more than this answer gives its own `restart`. */
export function unpaged<Row>(
  asked: Answer,
  rows: readonly Row[] | null | undefined,
  restart: () => Promise<unknown> = asked.refetch,
): GrowingListProps<Row>['list'] {
  const { loading, failed, error: trouble } = asked;
  return { rows: rows ?? [], loading, failed, trouble, restart, more: false, loadingMore: false, loadMore: () => {} };
}

/**
 * A list that loads further pages while it is scrolled. Without rows it says why: they are loading, have failed to load, or there
 * are none.
 */
export const GrowingList = <Row,>({
  list,
  color,
  waiting,
  empty,
  failure,
  reload = list.restart,
  top,
  end,
  ...frame
}: GrowingListProps<Row>) => (
  <List
    {...frame}
    rows={list.rows}
    color={color}
    reload={reload}
    onEnd={list.loadMore}
    onSee={list.see}
    top={
      <>
        {top}
        {list.rows.length ? (
          <Outdated asked={{ error: list.trouble, loading: list.loading, refetch: list.restart }} />
        ) : null}
      </>
    }
    empty={
      list.failure ? null : list.loading || list.more ? (
        <Placeholder text={waiting} color={color} />
      ) : list.failed || list.trouble ? (
        <FailureCard text={explain(list.trouble)} onRetry={list.restart} {...failure} />
      ) : isValidElement(empty) ? (
        empty
      ) : (
        <Placeholder {...(empty as ComponentProps<typeof Placeholder>)} />
      )
    }
    end={
      <>
        {list.rows.length ? end : null}
        {list.rows.length || list.failure ? <ListFoot list={list} color={color} /> : null}
      </>
    }
  />
);
