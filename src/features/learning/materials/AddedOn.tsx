import { schoolDate } from '@/calendar/NepaliDate';
import { Words } from '@/ui/Words';

/** Nothing where the day can't be read. */
export function AddedOn({ createdAt }: { createdAt?: Parameters<typeof schoolDate>[0] }) {
  const day = schoolDate(createdAt);
  return day ? (
    <Words size="sm" quiet>
      Added on {day.toLocaleDateString()}
    </Words>
  ) : null;
}
