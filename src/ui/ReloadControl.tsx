import { RefreshControl } from '@/platform/RefreshControl';
import { usePress } from './Button';
import { pressed } from './Press';
import { useColor } from './palette';
import { toast } from './toast';

type ReloadControlProps = {
  /** Asks the screen's own questions again; one or several answers, as `refetch` gives them. */
  reload: () => Promise<unknown>;
  color?: string;
};

const lost = (answers: unknown) =>
  [answers]
    .flat(2)
    .some((answer) => typeof answer === 'object' && answer !== null && 'error' in answer && answer.error);

/** What a button or a pull does to load a screen anew: it says when that failed. */
export const useRefresh = (reload: () => Promise<unknown>) =>
  usePress(async () => {
    const failed = await reload().then(lost, () => true);
    if (failed) toast('error', 'Refresh Failed', 'Could not refresh data. Please try again.', 3000);
  });

/** Pulled down, it loads its own screen anew. */
export function ReloadControl({ reload, color: given, ...rest }: ReloadControlProps) {
  const color = useColor(given);
  const [pull, refreshing] = useRefresh(reload);
  const onRefresh = () => {
    pressed.next();
    return pull();
  };
  // A list hands its own properties to the control that it gets.
  return <RefreshControl {...rest} refreshing={refreshing} onRefresh={onRefresh} tintColor={color} colors={[color]} />;
}
