import type { ReactNode } from 'react';
import { ScrollView } from 'react-native';
import { Sheet } from '@/ui/Sheet';
import { Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import type { CalendarEvent } from './events';

type EventSheetProps = {
  open: boolean;
  title: string;
  events: readonly CalendarEvent[];
  onClose: () => void;
  closeOnBackdrop?: boolean;
  /** What is told of each event. */
  children: (event: CalendarEvent) => ReactNode;
};

/** Tells about one event, or about those of a day. */
export function EventSheet({ events, children, ...sheet }: EventSheetProps) {
  return (
    <Sheet {...sheet}>
      <ScrollView
        style={{ flexGrow: 0 }}
        contentContainerStyle={{ gap: Spacing.md, padding: Spacing.base, paddingTop: 0 }}
      >
        {events.length ? (
          events.map(children)
        ) : (
          <Words quiet centred aria-live="polite" style={{ paddingVertical: Spacing.xl }}>
            No events on this date
          </Words>
        )}
      </ScrollView>
    </Sheet>
  );
}
