/*
 * Draws the cart as a sheet with its dishes, the payment methods, the total and the order button,
 * or a placeholder when the cart is empty. It keeps no state: the cart, the method and the open
 * flag come from the parent, and each press goes back through a callback. A changed quantity
 * produces a new cart, which the parent stores and passes in again.
 */
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import ShoppingCart from 'lucide-react-native/icons/shopping-cart';
import Trash from 'lucide-react-native/icons/trash-2';
import Utensils from 'lucide-react-native/icons/utensils';
import { View } from 'react-native';
import { StoredPicture } from '@/common/StoredPicture';
import { rs } from '@/core/money';
import { Button, IconButton } from '@/ui/Button';
import { Column, Line } from '@/ui/Card';
import { type Chip, ChipRow } from '@/ui/ChipRow';
import { Placeholder } from '@/ui/Placeholder';
import { Sheet } from '@/ui/Sheet';
import { ScrollView } from '@/ui/scrolling';
import { Colors, Spacing, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { type Cart, cartTotal, withOneLess, withOneMore, without } from './cart';
import { Stepper } from './Stepper';

type CartSheetProps = {
  open: boolean;
  onClose: () => void;
  /**
   * A map, so `size` tells whether it is empty, and the lines appear in the order in which their
   * keys were first inserted.
   */
  cart: Cart;
  /**
   * Gets the whole new cart and not a single change. It is worked out from the `cart` of the
   * current render.
   */
  onChange: (cart: Cart) => void;
  /**
   * The ways to pay that the parent offers, which differ between students and teachers.
   */
  methods: readonly Chip[];
  /**
   * The `value` of the chosen chip, not its label.
   */
  method: string;
  onMethod: (method: string) => void;
  /**
   * True while an order is on its way, which shows the button as busy.
   */
  sending: boolean;
  /**
   * The result is ignored, so an async function fits here. The parent closes the sheet itself once
   * the order has gone through.
   */
  onOrder: () => unknown;
};

/** The cart: the dishes, the way to pay, and the button that orders them. */
export const CartSheet = ({
  open,
  onClose,
  cart,
  onChange,
  methods,
  method,
  onMethod,
  sending,
  onOrder,
}: CartSheetProps) => (
  <Sheet open={open} onClose={onClose} title="Your Cart" height={0.82}>
    {cart.size ? (
      <>
        <ScrollView style={{ flexGrow: 0, flexShrink: 1, maxHeight: 280 }} contentContainerStyle={part}>
          {[...cart.values()].map((line) => (
            <Line key={line.menuId}>
              <StoredPicture file={line.image} icon={Utensils} width={44} />
              <Column>
                <Words strong lines={2}>
                  {line.name}
                </Words>
                <Words size="sm" quiet>{`${rs(line.price)} each`}</Words>
              </Column>
              <Stepper
                name={line.name}
                quantity={line.quantity}
                onMore={() => onChange(withOneMore(cart, line))}
                onLess={() => onChange(withOneLess(cart, line.menuId))}
              />
              <IconButton
                label={`Remove ${line.name}`}
                icon={Trash}
                size={18}
                color={Tones.red.icon}
                onPress={() => onChange(without(cart, line.menuId))}
              />
            </Line>
          ))}
        </ScrollView>
        <View style={part}>
          <ChipRow labelled label="Payment Method" items={methods} value={method} onSelect={onMethod} />
          <Line apart>
            <Column>
              <Words size="sm" quiet>
                Total
              </Words>
              <Words size="xl" bold>{`Rs. ${cartTotal(cart).toFixed(2)}`}</Words>
            </Column>
            <Button label="Place Order" icon={ChevronRight} busy={sending} onPress={onOrder} />
          </Line>
        </View>
      </>
    ) : (
      <View style={{ minHeight: 180, backgroundColor: Colors.surface }}>
        <Placeholder icon={ShoppingCart} title="Your cart is empty" />
      </View>
    )}
  </Sheet>
);

/**
 * Shared by the scrolling dishes and the fixed part below them, so that their edges line up. It
 * may stand after the component, because it is read only when the sheet renders.
 */
const part = { gap: Spacing.md, paddingHorizontal: Spacing.base, paddingVertical: Spacing.sm };
