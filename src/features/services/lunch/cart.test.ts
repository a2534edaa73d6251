/*
 * These tests check the cart's pure functions from outside: adding and removing portions, totals,
 * the input of an order, and what stays after one. `fill` builds a cart by pressing dishes one
 * after another, and later steps work on the carts that earlier calls returned.
 */
import {
  type Cart,
  cartTotal,
  type Dish,
  orderInput,
  portions,
  withOneLess,
  withOneMore,
  without,
  withoutOrder,
} from './cart';

const dish = (menuId: string, price: number): Dish => ({ menuId, name: menuId, price, image: '' });
// These ids are numbers, because a plain object sorts such keys. A cart made of one would lose the order of the dishes.
const momo = dish('12', 45.5);
const samosa = dish('7', 30);
/**
 * A dish given twice becomes one line with two portions, at the place where it first came in.
 */
const fill = (...dishes: Dish[]) => dishes.reduce<Cart>(withOneMore, new Map());

test('an order lists the dishes in the order in which they were added, with an exact total, for half an hour later', () => {
  const buyer = { role: 'Student', paymentMethod: 'studentId', user: { id: 'ram', name: 'Ram' } };
  const cart = fill(momo, samosa, momo);
  expect(portions(cart)).toBe(3);
  expect(orderInput(cart, buyer, Date.parse('2025-01-05T10:00:00.000Z'))).toEqual({
    paymentMethod: 'studentId',
    total: 121,
    role: 'Student',
    userId: 'ram',
    userName: 'Ram',
    orderType: 'realtime',
    expectedTime: '2025-01-05T10:30:00.000Z',
    orderItems: [
      { lunchId: '12', price: 45.5, quantity: 2 },
      { lunchId: '7', price: 30, quantity: 1 },
    ],
  });
  expect(orderInput(cart, { ...buyer, user: null }, 0)).toMatchObject({ userId: null, userName: 'Student' });
  // Plain addition of 0.1 and 0.2 gives 0.30000000000000004, so this passes only because the total
  // is rounded.
  expect(cartTotal(fill(dish('a', 0.1), dish('b', 0.2)))).toBe(0.3);
});

test('a dish has the price that was shown when it was last added, and leaves the cart with its last portion', () => {
  const cart = fill(momo, samosa);
  const dearer = withOneMore(cart, { ...momo, price: 50 });
  expect([...dearer.values()].map(({ price, quantity }) => [price, quantity])).toEqual([
    [50, 2],
    [30, 1],
  ]);
  expect(withOneLess(dearer, '12').get('12')).toMatchObject({ price: 50, quantity: 1 });
  // Taking the only portion away deletes the key, so adding the dish again puts it behind '7'.
  expect([...withOneMore(withOneLess(cart, '12'), momo).keys()]).toEqual(['7', '12']);
  expect(without(dearer, '12').size).toBe(1);
});

test('after an order only what was added meanwhile stays in the cart', () => {
  const ordered = fill(momo, momo, samosa);
  // The cart now has three portions of '12' and one of '9'. Less the two ordered portions, one of
  // '12' is left, and the removed '7' must not come back.
  const meanwhile = withOneMore(withOneMore(withOneLess(ordered, '7'), momo), dish('9', 10));
  const left = [...withoutOrder(meanwhile, ordered).values()].map(({ menuId, quantity }) => [menuId, quantity]);
  expect(left).toEqual([
    ['12', 1],
    ['9', 1],
  ]);
});
