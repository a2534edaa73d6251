// The canteen: its menu, and the lunch orders of each person.
import { chance } from './data.mts';
import type { Answers } from './kit.mts';
import { cut, fine, refused } from './kit.mts';

/**
 * Answers queries about a canteen menu and keeps lunch orders in memory. The menu is built once,
 * when the module loads, by crossing the dishes with the extras. Each call of `meals` starts its
 * own order lists and its own order counter. A person's list is made on first use and kept in a
 * map, so reading and ordering work on the same array, newest first. A new order is checked
 * against the menu and against a total worked out anew before it is stored.
 */
const categories = ['Snacks', 'Meals', 'Drinks'].map((name) => ({
  categoryId: name.toLowerCase(),
  name,
  description: null,
}));

/** The menu: name, category, price, calories and allergens. With the extras below, it fills more than a page. */
const DISHES = [
  ['Veg momo', 'snacks', 45.5, 320, ['wheat', 'soy']],
  ['Samosa', 'snacks', 30, 260, ['wheat']],
  ['Chatpate', 'snacks', 40, 0, []],
  ['Noodle soup', 'meals', 110, 410, ['wheat', 'egg', 'soy']],
  ['Dal bhat', 'meals', 150, 720, []],
  ['Fried rice', 'meals', 120.25, 560, ['egg', 'soy']],
  ['Lassi', 'drinks', 60, 180, ['milk']],
  ['Lemon tea', 'drinks', 20, 30, []],
] as const;
const EXTRAS = ['', 'with achar', 'with paneer', 'with egg', 'large', 'small', 'extra hot', 'without onion'];
/**
 * Eight extras times eight dishes make 64 entries. Each round adds 5 to the price: round 1 with
 * the third dish gives `dish-11`, "Chatpate with achar", at 45.
 */
const menu = EXTRAS.flatMap((extra, round) =>
  DISHES.map(([name, categoryId, price, calories, allergens], at) => ({
    menuId: `dish-${round * DISHES.length + at + 1}`,
    name: `${name} ${extra}`.trim(),
    description: null,
    image: null,
    price: price + 5 * round,
    calories,
    allergens: [...allergens],
    lunchType: 'regular',
    category: categories.find((one) => one.categoryId === categoryId),
  })),
);

type Line = { lunchId: string; price: number; quantity: number };
/**
 * Rounded to two decimals, because createLunchOrder compares the result with `===` and a plain sum
 * may carry tiny binary errors. Three at 120.25 and one at 45.5 give 406.25.
 */
const total = (lines: readonly Line[]) =>
  Math.round(lines.reduce((sum, { price, quantity }) => sum + price * quantity, 0) * 100) / 100;
const PAST = ['pending', 'preparing', 'prepared', 'delivered', 'cancelled'];

export function meals(): Answers {
  type Order = ReturnType<typeof orderOf>;
  const orders = new Map<string, Order[]>();
  let placed = 0;

  // Every call uses up a number. `more` may replace the defaults in `told`, but the id, items,
  // total and time are spread after it and win.
  function orderOf(lines: readonly Line[], createdAt: Date, more: object = {}) {
    const orderId = `order-${String(++placed).padStart(8, '0')}`;
    const items = lines.map((line, at) => ({
      ...line,
      orderItemId: `${orderId}-${at + 1}`,
      name: menu.find((one) => one.menuId === line.lunchId)?.name,
      image: null,
    }));
    const told = { orderType: 'realtime', paymentMethod: 'cash', paymentStatus: 'pending', status: 'pending' };
    return { ...told, ...more, orderId, items, total: total(lines), createdAt: String(createdAt.getTime()) };
  }
  /** The orders of a person. Everybody begins with some past ones, and teachers with more than a page of them. */
  function ordersOf(person: { id: string; role: string } | undefined, now: Date) {
    const { id = '', role = '' } = person ?? {};
    // `ago` 0 is one day old and has five lines, `ago` 1 has one and `ago` 2 has two. The status
    // walks through PAST, so "cancelled" first comes at `ago` 4, which a list of four orders never
    // reaches.
    const past = (ago: number) => {
      const lines = menu
        .slice(0, 1 + ((ago + 4) % 5))
        .map(({ menuId, price }, at) => ({ lunchId: menuId, price, quantity: 1 + chance(`${id} ${ago} ${at}`, 2) }));
      const createdAt = new Date(now.getTime() - (ago + 1) * 86_400_000);
      return orderOf(lines, createdAt, { status: PAST[ago % PAST.length] });
    };
    const length = role === 'Teacher' ? 25 : 4;
    // The oldest order is made first, so that it gets the lowest number.
    const known = orders.get(id) ?? Array.from({ length }, (_, at) => past(length - 1 - at)).reverse();
    orders.set(id, known);
    return known;
  }

  return {
    lunchCategories: () => categories,
    lunchMenuItems({ pagination }) {
      const { page, limit, categoryId } = pagination ?? {};
      const found = menu.filter((one) => !categoryId || one.category?.categoryId === categoryId);
      return { data: cut(found, page, limit), total: found.length };
    },
    getOrders({ input: { page, limit } }, { me, now }) {
      const found = ordersOf(me, now);
      return { orders: cut(found, page, limit), total: found.length };
    },
    createLunchOrder({ input }, { me, now }) {
      const { orderItems, paymentMethod, orderType, expectedTime, userName } = input;
      if (!orderItems.length) return refused('Nothing was ordered.');
      if (orderItems.some((line: Line) => !menu.some((one) => one.menuId === line.lunchId) || line.quantity < 1))
        return refused('One of these dishes is not on the menu.');
      if (total(orderItems) !== input.total) return refused('The total does not fit the dishes.');
      const order = orderOf(orderItems, now, { paymentMethod, orderType, expectedTime, userName });
      // Changes the stored array itself, so getOrders shows this order first.
      ordersOf(me, now).unshift(order);
      return { ...fine(), orderId: order.orderId };
    },
  };
}
