import { CREATE_LUNCH_ORDER, GET_MY_LUNCH_ORDERS } from '@/api/shared';
import { readInstant } from '@/calendar/NepaliDate';
import { formatKathmanduDateKey, type Moment } from '@/core/schoolTime';
import { useSendOnce } from '@/data/sendOnce';

type Items = readonly { lunchId: string | null; quantity: unknown }[] | null;

/** What is eaten on which day, however it is paid. */
const lunchOf = (time: Moment, items: Items) =>
  [
    formatKathmanduDateKey(readInstant(time)),
    ...(items ?? []).map(({ lunchId, quantity }) => `${lunchId} ${Number(quantity)}`).sort(),
  ].join();

/** Orders a lunch once: the own orders tell whether the canteen has the same one for that day. */
export const useOrder = (role: string) =>
  useSendOnce(
    CREATE_LUNCH_ORDER,
    { refused: ['Failed', 'Could not place order.'], failed: ['Error'], errors: 'refused' },
    {
      about: ({ input }) => lunchOf(input.expectedTime, input.orderItems),
      // It is wanted half an hour after each press.
      same: ({ input: { expectedTime, ...order } }) => order,
      verb: 'Order',
      async find({ input }, server) {
        const { getOrders: own } = await server(GET_MY_LUNCH_ORDERS, { role, input: { page: 1, limit: 20 } });
        const wanted = lunchOf(input.expectedTime, input.orderItems);
        return own?.orders?.filter((one) => lunchOf(one.expectedTime, one.items) === wanted).map((one) => one.orderId);
      },
    },
  );
