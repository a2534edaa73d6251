import { deviceDate } from '@/calendar/written';
import { Words } from '@/ui/Words';

/** Nothing where the day can't be read. */
export function AddedOn({ createdAt }: { createdAt?: Parameters<typeof deviceDate>[0] }) {
  const day = deviceDate(createdAt);
  return day ? <Words size="sm" quiet>{`Added on ${day}`}</Words> : null;
}
