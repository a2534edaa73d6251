import type { ResultOf, VariablesOf } from '@/api/graphql';
import { CREATE_LUNCH_ORDER, GET_MY_LUNCH_ORDERS } from '@/api/shared';
import { readInstant } from '@/calendar/NepaliDate';
import { formatKathmanduDateKey, type Moment } from '@/core/schoolTime';
import { useSendOnce } from '@/ui/sendOnce';

type Order = NonNullable<NonNullable<ResultOf<typeof GET_MY_LUNCH_ORDERS>['getOrders']>['orders']>[number];
type Input = VariablesOf<typeof CREATE_LUNCH_ORDER>['input'];

const dayOf = (moment: Moment) => formatKathmanduDateKey(readInstant(moment));
const content = (items: readonly { lunchId: string | null; quantity: unknown }[] | null) =>
  (items ?? [])
    .map(({ lunchId, quantity }) => `${lunchId} ${Number(quantity)}`)
    .sort()
    .join();
const isThis = ({ expectedTime, orderItems }: Input) => {
  const [day, wanted] = [dayOf(expectedTime), content(orderItems)];
  return (one: Order) => dayOf(one.expectedTime) === day && content(one.items) === wanted;
};

/** Orders a lunch once: the own orders tell whether the canteen has the same one for that day. */
export const useOrder = (role: string) =>
  useSendOnce(
    CREATE_LUNCH_ORDER,
    { refused: ['Failed', 'Could not place order.'], failed: ['Error'], errors: 'refused' },
    {
      // The same lunch on another day is another order.
      same: ({ input }) => ({ ...input, expectedTime: dayOf(input.expectedTime) }),
      async find({ input }, server) {
        const { getOrders: own } = await server(GET_MY_LUNCH_ORDERS, { role, input: { page: 1, limit: 20 } });
        return own?.orders?.filter(isThis(input)).map((one) => one.orderId);
      },
    },
  );
