import type { ReactNode } from 'react';
import { ScrollView, Text } from 'react-native';
import { Sheet } from '@/ui/Sheet';
import { Colors, FontSize, Spacing } from '@/ui/tokens';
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
          <Text
            style={{
              paddingVertical: Spacing.xl,
              textAlign: 'center',
              fontSize: FontSize.base,
              color: Colors.textSecondary,
            }}
          >
            No events on this date
          </Text>
        )}
      </ScrollView>
    </Sheet>
  );
}
