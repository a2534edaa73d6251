import { CREATE_LUNCH_ORDER, GET_MY_LUNCH_ORDERS } from '@/api/shared';
import { readInstant } from '@/calendar/NepaliDate';
import { nepaliDate } from '@/calendar/written';
import { formatKathmanduDateKey, type Moment } from '@/core/schoolTime';
import { firstPage, useSendOnce } from '@/data/sendOnce';
import type { Cart } from './cart';

type Items = readonly { lunchId: string | null; quantity: unknown }[] | null;

/** What is eaten on which day, however it is paid. */
const lunchOf = (time: Moment, items: Items) =>
  [
    formatKathmanduDateKey(readInstant(time)),
    ...(items ?? []).map(({ lunchId, quantity }) => `${lunchId} ${Number(quantity)}`).sort(),
  ].join();

/** Orders what is in the cart once: the own orders tell whether the canteen has the same for that day. */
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
