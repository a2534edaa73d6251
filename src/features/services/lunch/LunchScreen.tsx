/*
 * Runs the school canteen for students and teachers: a menu filtered by category, a cart, and the
 * list of earlier orders. One component serves both roles, and a small record supplies the role,
 * the payment methods and the reload control. The cart lives in that component, where the menu
 * cards and the cart sheet both change it. Placing an order builds the input from the cart, sends
 * it, takes the ordered dishes out again and then offers the orders tab.
 */
import ShoppingCart from 'lucide-react-native/icons/shopping-cart';
import Utensils from 'lucide-react-native/icons/utensils';
import { type ReactElement, useState } from 'react';
import { View } from 'react-native';
import type { ResultOf } from '@/api/graphql';
import { GET_LUNCH_CATEGORIES, GET_LUNCH_MENU_ITEMS } from '@/api/shared';
import { GlobalRefreshControl } from '@/common/GlobalRefreshControl';
import { StoredPicture } from '@/common/StoredPicture';
import { useAuth } from '@/core/auth';
import { amount, rs } from '@/core/money';
import { schoolNow } from '@/core/schoolTime';
import { useAsk } from '@/data/ask';
import { useBegin } from '@/data/begin';
import { choicesOf } from '@/data/choices';
import { GrowingList } from '@/data/GrowingList';
import { usePagedList } from '@/data/paged';
import { IconButton } from '@/ui/Button';
import { Card, Column, Line } from '@/ui/Card';
import type { Chip } from '@/ui/ChipRow';
import { confirm } from '@/ui/dialogs';
import { Pill } from '@/ui/Pill';
import { ReloadControl } from '@/ui/ReloadControl';
import { Tabs } from '@/ui/Tabs';
import { toast } from '@/ui/toast';
import { Colors, Spacing } from '@/ui/tokens';
import { useIsHere } from '@/ui/useIsHere';
import { Words } from '@/ui/Words';
import { CategoryChips } from '../CategoryChips';
import { CartSheet } from './CartSheet';
import { type Cart, type Dish, orderInput, portions, withOneLess, withOneMore, withoutOrder } from './cart';
import { LunchOrders } from './LunchOrders';
import { Stepper } from './Stepper';
import { useOrder } from './useOrder';

/**
 * The `value` goes into the order as the payment method, and the `label` is what the chip shows.
 */
const CASH = { value: 'cash', label: 'Cash' };
const CARD = { value: 'card', label: 'Card' };
/**
 * Offered to students only.
 */
const STUDENT_ID = { value: 'studentId', label: 'Student ID' };
const ONLINE = { value: 'online', label: 'Online' };

/**
 * What differs between the two roles. Everything else in Canteen is shared.
 */
type Eater = {
  /**
   * Used for the order itself and also as the filter for the list of earlier orders.
   */
  role: 'Student' | 'Teacher';
  methods: readonly Chip[];
  /** Makes the control that reloads when the page is pulled down. `reload` asks for the list again. */
  refresh: (reload: () => Promise<unknown>) => ReactElement;
};

const student: Eater = {
  role: 'Student',
  methods: [CASH, CARD, STUDENT_ID, ONLINE],
  // Leaves `reload` unused, because the control takes no callback from here.
  refresh: () => <GlobalRefreshControl progressViewOffset={60} />,
};
const teacher: Eater = {
  role: 'Teacher',
  methods: [CASH, CARD, ONLINE],
  // Passes `reload` on, so a pull repeats just the requests that Canteen names.
  refresh: (reload) => <ReloadControl reload={reload} />,
};

export const LunchScreen = () => <Canteen {...student} />;
export const TeacherLunchScreen = () => <Canteen {...teacher} />;

/**
 * A single map shared by every mount of the screen as its first cart. It must never be written to,
 * and a change to the cart has to make a new map, which React also needs in order to notice the
 * change.
 */
const EMPTY: Cart = new Map();

/** The menu, the cart, and earlier orders. */
function Canteen({ role, methods, refresh }: Eater) {
  const { userDetails: user } = useAuth();
  const [tab, setTab] = useState<'menu' | 'orders'>('menu');
  const [cart, setCart] = useState(EMPTY);
  const [open, setOpen] = useState(false);
  // Cash is in the list of both roles, so the first choice is valid for either.
  const [paymentMethod, setPaymentMethod] = useState(CASH.value);
  const [categoryId, setCategoryId] = useState('');
  // Turns the categories into pairs of a name to show and an id to select by.
  const categories = choicesOf(useAsk({ query: GET_LUNCH_CATEGORIES }), ({ lunchCategories }) =>
    lunchCategories.map((one) => [one.name, one.categoryId]),
  );
  const menu = useMenu(categoryId);
  // Gives the function that sends the order, and a flag that is true while it is being sent.
  const [order, sending] = useOrder(role, cart);
  const begin = useBegin(open);
  // A ref and not a plain value, so that placeOrder can read the current state after its wait.
  const isHere = useIsHere();

  async function placeOrder() {
    // Nothing is sent for an empty cart.
    if (!cart.size) return;
    // The input is built from the cart of the render in which the button was pressed, and the time
    // is the school's clock in milliseconds.
    const input = orderInput(cart, { role, paymentMethod, user }, schoolNow().getTime());
    // Without success it stops here, so the cart keeps its dishes and the sheet stays open for
    // another try.
    if (!(await order({ input }, { begin }))) return;
    // `now` is the cart at this moment, and `cart` is the one that was sent. Both are needed,
    // because the cart may have changed during the wait, and simply emptying it would lose what
    // was added since.
    setCart((now) => withoutOrder(now, cart));
    setOpen(false);
    const text = 'Your order has been placed successfully.';
    // If the person has moved to another screen in the meantime, a toast is enough. A dialog would
    // interrupt them there, and its answer would switch a tab they can't see.
    if (!isHere.current) return toast('success', 'Order Placed!', text);
    // Only "View Orders" changes the tab. After "OK" the menu stays.
    if (await confirm('Order Placed!', text, 'View Orders', { no: 'OK' })) setTab('orders');
  }

  // The sheet stands outside the two tabs, so changing the tab doesn't unmount it. On the orders
  // tab, the function handed to `refresh` asks for the menu and the orders together and finishes
  // when both have answered.
  return (
    <View style={{ flex: 1, backgroundColor: Colors.background }}>
      <Line gap="xs" style={{ backgroundColor: Colors.surface }}>
        <View style={{ flex: 1 }}>
          <Tabs tabs={TABS} value={tab} onSelect={setTab} />
        </View>
        {tab === 'menu' ? <CartButton count={portions(cart)} onPress={() => setOpen(true)} /> : null}
      </Line>
      {tab === 'orders' ? (
        <LunchOrders role={role} refresh={(reload) => refresh(() => Promise.all([menu.refetch(), reload()]))} />
      ) : (
        <>
          <View style={{ paddingTop: Spacing.sm, paddingHorizontal: Spacing.base }}>
            <CategoryChips categories={categories} value={categoryId} onSelect={setCategoryId} />
          </View>
          <GrowingList
            // Scrolls to the top when the category changes.
            key={categoryId}
            list={menu}
            id={menuId}
            row={(item) => {
              // The cart works with a Dish and not with the server's item. Its `menuId` also finds
              // the quantity, and a dish that isn't in the cart counts as 0. The buttons update
              // from the latest cart, so two quick presses both count.
              const dish = dishOf(item);
              return (
                <MenuCard
                  item={item}
                  quantity={cart.get(dish.menuId)?.quantity ?? 0}
                  onMore={() => setCart((now) => withOneMore(now, dish))}
                  onLess={() => setCart((now) => withOneLess(now, dish.menuId))}
                />
              );
            }}
            empty={{ icon: Utensils, title: 'No items available', text: "Check back later for today's menu" }}
            reload={refresh(menu.restart)}
          />
        </>
      )}
      <CartSheet
        open={open}
        onClose={() => setOpen(false)}
        cart={cart}
        onChange={setCart}
        methods={methods}
        method={paymentMethod}
        onMethod={setPaymentMethod}
        sending={sending}
        onOrder={placeOrder}
      />
    </View>
  );
}

/**
 * `as const` keeps 'menu' and 'orders' as literal types, so that Tabs can call setTab, which
 * accepts just these two words.
 */
const TABS = [
  ['menu', 'Menu'],
  ['orders', 'My Orders'],
] as const;

/**
 * The count is in portions. For 0 the branch yields null and not the number itself, since React
 * Native can't draw a bare 0 outside a text element.
 */
const CartButton = ({ count, onPress }: { count: number; onPress: () => void }) => (
  <Line gap="xs" style={{ paddingRight: Spacing.md }}>
    <IconButton label="Cart" icon={ShoppingCart} color={Colors.primary} onPress={onPress} style={{ minWidth: 44 }} />
    {count ? <Pill small text={String(count)} tone="red" /> : null}
  </Line>
);

type Menu = NonNullable<ResultOf<typeof GET_LUNCH_MENU_ITEMS>['lunchMenuItems']>;
type LunchMenuItem = NonNullable<Menu['data']>[number];

/**
 * The page length, used both in the request and by the paging hook.
 */
const SIZE = 50;
const menuId = (item: LunchMenuItem) => item.menuId ?? '';
/**
 * Replaces the nullable fields of a menu item with plain strings and a numeric price, so that the
 * cart can calculate without checking for null.
 */
const dishOf = (item: LunchMenuItem): Dish => ({
  menuId: menuId(item),
  name: item.name ?? '',
  price: amount(item.price),
  image: item.image ?? '',
});

function useMenu(chosen: string) {
  // With no category chosen the server gets null and not an empty text.
  const categoryId = chosen || null;
  return usePagedList({
    query: GET_LUNCH_MENU_ITEMS,
    // The server takes page and category in one record, so `page` has to repeat the category.
    filters: { pagination: { categoryId } },
    // For page 2 of category 'c1' this gives page 2, limit 50 and categoryId 'c1' in one record.
    page: (page) => ({ pagination: { page, limit: SIZE, categoryId } }),
    size: SIZE,
    read: ({ lunchMenuItems }) => ({
      rows: lunchMenuItems.data,
      total: lunchMenuItems.total,
    }),
    id: menuId,
  });
}

type MenuCardProps = { item: LunchMenuItem; quantity: number; onMore: () => void; onLess: () => void };

/**
 * Keeps no count of its own. The quantity comes from the cart, so a change made in the cart sheet
 * shows here as well.
 */
function MenuCard({ item, quantity, onMore, onLess }: MenuCardProps) {
  // A missing or zero value hides the pill, so an unknown figure never appears as "0 kcal".
  const calories = amount(item.calories);
  const allergens = item.allergens ?? [];
  // At most two allergens are named, and an ellipsis marks that there are more: milk, nuts and soy
  // give "milk, nuts…".
  return (
    <Card style={{ padding: Spacing.md }}>
      <Line gap="md">
        <StoredPicture file={item.image} icon={Utensils} width={60} />
        <Column gap={4}>
          <Words strong lines={2}>
            {item.name}
          </Words>
          {item.category?.name ? (
            <Words size="sm" quiet lines={1}>
              {item.category.name}
            </Words>
          ) : null}
          <Line wrap gap="xs">
            {calories ? <Pill small text={`${calories} kcal`} /> : null}
            {allergens.length ? (
              <Pill small tone="amber" text={`${allergens.slice(0, 2).join(', ')}${allergens.length > 2 ? '…' : ''}`} />
            ) : null}
          </Line>
        </Column>
        <View style={{ alignItems: 'flex-end', gap: Spacing.xs }}>
          <Words bold color={Colors.primary}>
            {rs(item.price)}
          </Words>
          <Stepper name={item.name ?? ''} quantity={quantity} onMore={onMore} onLess={onLess} />
        </View>
      </Line>
    </Card>
  );
}
