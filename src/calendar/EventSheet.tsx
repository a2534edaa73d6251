import PartyPopper from 'lucide-react-native/icons/party-popper';
import type { ReactNode } from 'react';
import { IconWords } from '@/ui/IconWords';
import { Sheet, SheetPage } from '@/ui/Sheet';
import { Spacing, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import type { CalendarEvent } from './events';

type EventSheetProps = {
  open: boolean;
  title: string;
  events: readonly CalendarEvent[];
  /** Why the day is off. */
  holidays?: readonly string[];
  onClose: () => void;
  closeOnBackdrop?: boolean;
  /** What is told of each event. */
  children: (event: CalendarEvent) => ReactNode;
};

/** Tells about one event, or about those of a day. */
export function EventSheet({ events, holidays = [], children, ...sheet }: EventSheetProps) {
  return (
    <Sheet {...sheet}>
      <SheetPage gap="md">
        {holidays.map((name) => (
          <IconWords key={name} icon={PartyPopper} color={Tones.red.icon} strong>
            {name}
          </IconWords>
        ))}
        {events.map(children)}
        {events.length || holidays.length ? null : (
          <Words quiet centred aria-live="polite" style={{ paddingVertical: Spacing.xl }}>
            No events on this date
          </Words>
        )}
      </SheetPage>
    </Sheet>
  );
}
