import { deviceDate } from '@/calendar/written';
import { Words } from '@/ui/Words';

/** "Added on 5/11/2024", or nothing if the date can't be read. */
export function AddedOn({ createdAt }: { createdAt?: Parameters<typeof deviceDate>[0] }) {
  const day = deviceDate(createdAt);
  return day ? <Words size="sm" quiet>{`Added on ${day}`}</Words> : null;
}
