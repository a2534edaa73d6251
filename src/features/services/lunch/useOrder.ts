import { CREATE_LUNCH_ORDER, GET_MY_LUNCH_ORDERS } from '@/api/shared';
import { nepaliDate } from '@/calendar/written';
import { formatKathmanduDateKey, type Moment } from '@/core/schoolTime';
import { firstPage, useSendOnce } from '@/data/sendOnce';
import type { Cart } from './cart';

type Items = readonly { lunchId: string | null; quantity: unknown }[] | null;

/** The day and the dishes of an order as a text, to compare orders. The way to pay doesn't count. */
const lunchOf = (time: Moment, items: Items) =>
  [
    formatKathmanduDateKey(time),
    ...(items ?? []).map(({ lunchId, quantity }) => `${lunchId} ${Number(quantity)}`).sort(),
  ].join();

/** Orders the cart. After a lost answer, the list of the person's orders tells whether the canteen has it. */
export const useOrder = (role: string, cart: Cart) =>
  useSendOnce(
    CREATE_LUNCH_ORDER,
    { refused: ['Failed', 'Could not place order.'], failed: ['Error'], errors: 'refused' },
    {
      verb: 'Order',
      says: ({ input }) =>
        [
          ...[...cart.values()].map(({ quantity, name }) => `${quantity} × ${name}`),
          `${nepaliDate(input.expectedTime)}, ${input.paymentMethod}`,
        ].join('\n'),
      async find({ input }, server) {
        const { getOrders: own } = await server(GET_MY_LUNCH_ORDERS, { role, input: { page: 1, limit: 20 } });
        const wanted = lunchOf(input.expectedTime, input.orderItems);
        return firstPage(own.orders, { limit: 20, total: own.total }, (one) => [
          one.orderId,
          lunchOf(one.expectedTime, one.items) === wanted,
        ]);
      },
    },
  );
