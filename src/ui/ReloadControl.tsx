import { RefreshControl } from '@/platform/RefreshControl';
import { usePress } from './Button';
import { pressed } from './Press';
import { useColor } from './palette';
import { toast } from './toast';
import { retryPictures } from './useBroken';

type ReloadControlProps = {
  /** Loads the screen's data again, and gives one or several answers of Apollo's `refetch`. */
  reload: () => Promise<unknown>;
  color?: string;
};

const hasFailed = (answers: unknown) =>
  [answers]
    .flat(2)
    .some((answer) => typeof answer === 'object' && answer !== null && 'error' in answer && answer.error);

/** Gives a function that loads a screen again and tells the person if that fails, and whether it is running. */
export const useRefresh = (reload: () => Promise<unknown>) =>
  usePress(async () => {
    retryPictures();
    const failed = await reload().then(hasFailed, () => true);
    if (failed) toast('error', 'Refresh Failed', 'Could not refresh data. Please try again.', 3000);
  });

/** Loads a screen again when its page or list is pulled down. */
export function ReloadControl({ reload, color: given, ...rest }: ReloadControlProps) {
  const color = useColor(given);
  const [pull, refreshing] = useRefresh(reload);
  const onRefresh = () => {
    pressed.next();
    return pull();
  };
  // `rest` holds what a scrolling view adds to its refresh control, such as the content as children.
  return <RefreshControl {...rest} refreshing={refreshing} onRefresh={onRefresh} tintColor={color} colors={[color]} />;
}
