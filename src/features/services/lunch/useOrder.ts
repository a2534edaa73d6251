import type { VariablesOf } from '@/api/graphql';
import { CREATE_LUNCH_ORDER, GET_MY_LUNCH_ORDERS } from '@/api/shared';
import { readInstant } from '@/calendar/NepaliDate';
import { NO_ANSWER } from '@/ui/data';
import { useSendOnce, useServer } from '@/ui/sendOnce';

/** Orders a lunch once: after a lost answer the own orders tell, by the moment it is wanted for, whether the canteen has it. */
export function useOrder(role: string) {
  const ask = useServer();
  const [send, sending] = useSendOnce(CREATE_LUNCH_ORDER, {
    refused: ['Failed', 'Could not place order.'],
    failed: ['Error', NO_ANSWER, 'always'],
    errors: 'refused',
  });

  function order(input: VariablesOf<typeof CREATE_LUNCH_ORDER>['input']) {
    const wanted = Date.parse(input.expectedTime);
    async function isThere() {
      const { getOrders: own } = await ask(GET_MY_LUNCH_ORDERS, { role, input: { page: 1, limit: 20 } });
      if (!own?.orders) throw new Error();
      return own.orders.some(
        ({ expectedTime }) => Math.abs((readInstant(expectedTime)?.getTime() ?? 0) - wanted) < 1000,
      );
    }
    // The same lunch on another day is another order.
    const name = JSON.stringify({ ...input, expectedTime: input.expectedTime.slice(0, 10) });
    return send({ input }, isThere, { name });
  }
  return [order, sending] as const;
}
