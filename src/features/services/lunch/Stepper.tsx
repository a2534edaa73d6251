import Minus from 'lucide-react-native/icons/minus';
import Plus from 'lucide-react-native/icons/plus';
import { IconButton } from '@/ui/Button';
import { Line } from '@/ui/Card';
import { Colors, Radius } from '@/ui/tokens';
import { Words } from '@/ui/Words';

type StepperProps = { name: string; quantity: number; onMore: () => void; onLess: () => void };

/** Buttons that change how many portions of a dish are in the cart. If there are none, only the plus button is shown. */
export const Stepper = ({ name, quantity, onMore, onLess }: StepperProps) => (
  <Line gap="xs">
    {quantity ? (
      <>
        <IconButton
          label={`One ${name} less`}
          icon={Minus}
          size={18}
          color={Colors.primary}
          onPress={onLess}
          style={round}
        />
        <Words strong aria-live="polite" style={{ minWidth: 20, textAlign: 'center' }}>
          {quantity}
        </Words>
      </>
    ) : null}
    <IconButton
      label={quantity ? `One ${name} more` : `Add ${name}`}
      icon={Plus}
      size={18}
      color={Colors.primary}
      onPress={onMore}
      style={round}
    />
  </Line>
);

const round = { borderRadius: Radius.full, backgroundColor: Colors.primaryLight };
