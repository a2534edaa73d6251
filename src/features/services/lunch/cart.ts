// The cart of the canteen. Each change gives a new cart. Dishes stay in the order in which they were added.
import type { VariablesOf } from '@/api/graphql';
import type { CREATE_LUNCH_ORDER } from '@/api/shared';
import { rounded } from '@/core/money';

export type Dish = { menuId: string; name: string; price: number; image: string };
export type LunchCartLine = Dish & { quantity: number };
/** The lines of the cart by `menuId`. */
export type Cart = ReadonlyMap<string, LunchCartLine>;

/** Adds one portion, at the price that the pressed dish shows. */
export const withOneMore = (cart: Cart, { menuId, name, price, image }: Dish): Cart =>
  new Map(cart).set(menuId, { menuId, name, price, image, quantity: (cart.get(menuId)?.quantity ?? 0) + 1 });

export function without(cart: Cart, menuId: string): Cart {
  const next = new Map(cart);
  next.delete(menuId);
  return next;
}

/** Removes one portion of a dish. When it was the last one, the dish disappears from the cart. */
export function withOneLess(cart: Cart, menuId: string): Cart {
  const line = cart.get(menuId);
  if (!line || line.quantity <= 1) return without(cart, menuId);
  return new Map(cart).set(menuId, { ...line, quantity: line.quantity - 1 });
}

/** What is left in the cart after an order: only what was added since it was sent. */
export function withoutOrder(cart: Cart, ordered: Cart): Cart {
  const left = new Map<string, LunchCartLine>();
  for (const [id, line] of cart) {
    const quantity = line.quantity - (ordered.get(id)?.quantity ?? 0);
    if (quantity > 0) left.set(id, { ...line, quantity });
  }
  return left;
}

export const portions = (cart: Cart) => [...cart.values()].reduce((sum, { quantity }) => sum + quantity, 0);
export const cartTotal = (cart: Cart) =>
  rounded([...cart.values()].reduce((sum, { price, quantity }) => sum + price * quantity, 0));

const HALF_AN_HOUR = 1_800_000;

type Buyer = { role: string; paymentMethod: string; user: { id: string; name?: string | null } | null | undefined };

export const orderInput = (
  cart: Cart,
  { role, paymentMethod, user }: Buyer,
  now: number,
): VariablesOf<typeof CREATE_LUNCH_ORDER>['input'] => ({
  paymentMethod,
  total: cartTotal(cart),
  role,
  userId: user?.id ?? null,
  userName: user?.name || role,
  orderType: 'realtime',
  expectedTime: new Date(now + HALF_AN_HOUR).toISOString(),
  orderItems: [...cart.values()].map(({ menuId, price, quantity }) => ({ lunchId: menuId, price, quantity })),
});
