/*
 * Lists a person's earlier lunch orders page by page, each as a card with its status, its first
 * dishes and the total. The component asks for the orders by role, and GrowingList draws the rows
 * and takes the reload control that the parent makes. The status word passes through one table
 * that gives both the label and the colour.
 */
import Clock from 'lucide-react-native/icons/clock';
import type { ReactElement } from 'react';
import { View } from 'react-native';
import type { ResultOf } from '@/api/graphql';
import { GET_MY_LUNCH_ORDERS } from '@/api/shared';
import { amount, rs } from '@/core/money';
import { formatKathmanduDateTime } from '@/core/schoolTime';
import { GrowingList } from '@/data/GrowingList';
import { usePagedList } from '@/data/paged';
import { Card, Column, Line } from '@/ui/Card';
import { Fact } from '@/ui/Fact';
import { Pill } from '@/ui/Pill';
import { byWord } from '@/ui/text';
import { Colors, Radius, Spacing, type Tone } from '@/ui/tokens';
import { Words } from '@/ui/Words';

/**
 * The type of the answer without its null, from which the type of one order is taken.
 */
type Answer = NonNullable<ResultOf<typeof GET_MY_LUNCH_ORDERS>['getOrders']>;
type LunchOrder = NonNullable<Answer['orders']>[number];

const SIZE = 20;
/**
 * The fallback keeps the result a string, which the list needs as an id and OrderCard needs for
 * cutting it short.
 */
const orderId = (order: LunchOrder) => order.orderId ?? '';

type LunchOrdersProps = {
  /**
   * Sent with the query as a filter.
   */
  role: string;
  /** Makes the control that reloads when the list is pulled down. `reload` asks for the orders again. */
  refresh: (reload: () => Promise<unknown>) => ReactElement;
};

/** The orders of the signed-in person, and their status. */
export function LunchOrders({ role, refresh }: LunchOrdersProps) {
  const list = usePagedList({
    query: GET_MY_LUNCH_ORDERS,
    filters: { role },
    // The page goes inside `input`, while `role` is a variable of its own, so the two don't
    // overwrite each other.
    page: (page) => ({ input: { page, limit: SIZE } }),
    size: SIZE,
    read: ({ getOrders }) => ({
      rows: getOrders.orders,
      total: getOrders.total,
    }),
    id: orderId,
  });
  // The parent decides what a pull does. It gets `restart` and may combine it with other requests
  // before it makes the control.
  return (
    <GrowingList
      list={list}
      id={orderId}
      row={(order) => <OrderCard order={order} />}
      empty={{ icon: Clock, title: 'No orders yet', text: 'Your order history will appear here' }}
      reload={refresh(list.restart)}
    />
  );
}

/**
 * Maps the server's word to a label and a tone. The label can differ from the word: 'prepared' is
 * shown as "Ready".
 */
const stateOf = byWord<readonly [label: string, tone: Tone]>({
  preparing: ['Preparing', 'violet'],
  prepared: ['Ready', 'sky'],
  delivered: ['Delivered', 'emerald'],
  paid: ['Paid', 'emerald'],
  completed: ['Completed', 'emerald'],
  cancelled: ['Cancelled', 'red'],
});

/**
 * A null status, or a word that the table lacks, becomes an amber "Pending". A new status on the
 * server therefore needs an entry above, or its orders will look as if they were still waiting.
 */
export function OrderStatusPill({ status }: { status: string | null }) {
  const [text, tone] = stateOf(status) ?? ['Pending', 'amber'];
  return <Pill small text={text} tone={tone} />;
}

/** "Jan 5, 2025, 09:30 AM" */
const orderTime = (value: LunchOrder['createdAt']) =>
  formatKathmanduDateTime(value, {
    year: 'numeric',
    month: 'short',
    day: 'numeric',
    hour: '2-digit',
    minute: '2-digit',
  }) || '—';

/**
 * The number of dishes a card lists before it sums up the rest.
 */
const SHOWN = 3;

/**
 * The total at the bottom is the server's own and isn't added up from the lines, which matters
 * because the card may list only some of them.
 */
function OrderCard({ order }: { order: LunchOrder }) {
  const items = order.items ?? [];
  // The heading is the end of the id in capitals: "66f1a2b3c4d5e6f7" becomes "#C4D5E6F7". An order
  // with 5 dishes lists 3 and then "+2 more items". A line's price is multiplied by its quantity,
  // so 2 portions at 120 show the amount for 240.
  return (
    <Card>
      <Line apart top>
        <Column>
          <Words strong>{`#${orderId(order).slice(-8).toUpperCase()}`}</Words>
          <Words size="sm" quiet>
            {orderTime(order.createdAt)}
          </Words>
        </Column>
        <OrderStatusPill status={order.status} />
      </Line>
      <View
        style={{ gap: Spacing.xs, padding: Spacing.md, borderRadius: Radius.sm, backgroundColor: Colors.surfaceAlt }}
      >
        {items.slice(0, SHOWN).map(({ orderItemId, lunchId, name, price, quantity }) => (
          <Line key={orderItemId ?? lunchId}>
            <View style={{ width: 6, height: 6, borderRadius: 3, backgroundColor: Colors.primary }} />
            <Column>
              <Words lines={1}>{name}</Words>
            </Column>
            <Words quiet>{`×${quantity ?? '—'}`}</Words>
            <Words strong>{rs(amount(price) * amount(quantity))}</Words>
          </Line>
        ))}
        {items.length > SHOWN ? <Words size="sm" quiet>{`+${items.length - SHOWN} more items`}</Words> : null}
      </View>
      <Line top>
        <Fact label="Payment" value={order.paymentMethod} />
        <Fact label="Type" value={order.orderType} />
        <Fact label="Total" value={rs(order.total)} />
      </Line>
    </Card>
  );
}
