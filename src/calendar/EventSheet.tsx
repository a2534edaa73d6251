import PartyPopper from 'lucide-react-native/icons/party-popper';
import type { ReactNode } from 'react';
import { type Answer, Answered } from '@/data/ask';
import { IconWords } from '@/ui/IconWords';
import { Sheet, SheetPage } from '@/ui/Sheet';
import { Spacing, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import type { CalendarEvent } from './events';

type EventSheetProps = {
  open: boolean;
  title: string;
  /** Undefined while the events are loading. */
  events: readonly CalendarEvent[] | undefined;
  /** The state of the query that loads the events. Until they come, the sheet shows a spinner or why they could not be loaded. */
  asked?: Answer;
  /** The names of the day's holidays. */
  holidays?: readonly string[];
  onClose: () => void;
  closeOnBackdrop?: boolean;
  /** Draws one event. */
  children: (event: CalendarEvent) => ReactNode;
};

/** A sheet about one event, or about the events and holidays of a day. */
export function EventSheet({ events, asked, holidays = [], children, ...sheet }: EventSheetProps) {
  return (
    <Sheet {...sheet}>
      <SheetPage gap="md">
        {holidays.map((name) => (
          <IconWords key={name} icon={PartyPopper} color={Tones.red.icon} strong>
            {name}
          </IconWords>
        ))}
        {events?.map(children)}
        {asked && !events ? (
          <Answered card asked={{ ...asked, data: undefined }}>
            {() => null}
          </Answered>
        ) : null}
        {events?.length === 0 && !holidays.length ? (
          <Words quiet centred aria-live="polite" style={{ paddingVertical: Spacing.xl }}>
            No events on this date
          </Words>
        ) : null}
      </SheetPage>
    </Sheet>
  );
}
