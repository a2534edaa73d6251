/*
 * Collects the details of an event of one day in a sheet and sends them to the server. The outer
 * component requests the event types and passes them to the inner one, which exists only while
 * `open` is true. Pressing the button checks the title and the type, builds the input and hands
 * the request from `send` to `deliver`. `onSaved` follows only if that yields a truthy result. The
 * same list of types feeds the chips, the default choice and the text that describes an event.
 */
import Plus from 'lucide-react-native/icons/plus';
import type { VariablesOf } from '@/api/graphql';
import { CREATE_CALENDAR_EVENT, GET_CALENDAR_EVENTS_BY_NEPALI_MONTH, GET_EVENT_TYPES } from '@/api/shared';
import { useForm } from '@/core/form';
import { explain, useAsk } from '@/data/ask';
import { chosenOf } from '@/data/choices';
import { type Once, useSendOnce } from '@/data/sendOnce';
import { isAlike } from '@/data/server';
import { Button } from '@/ui/Button';
import { ChipRow } from '@/ui/ChipRow';
import { Field } from '@/ui/Field';
import { Sheet, SheetPage } from '@/ui/Sheet';
import { joinParts } from '@/ui/text';
import { toast } from '@/ui/toast';
import { Colors } from '@/ui/tokens';
import { type Dated, readTime } from './events';
import { bsMonthOf, dayKey, localNoon } from './months';
import { nepaliDay } from './written';

type AddEventFormProps = {
  open: boolean;
  /** The day of the new event. */
  date: Date;
  heading: string;
  colour: string;
  centred?: boolean;
  onClose: () => void;
  /** Called with the day of the event when it is stored, even if the form was closed meanwhile. */
  onSaved?: (date: Date) => void;
};

function useEventTypes(colour: string) {
  const { data, ...answer } = useAsk({
    query: GET_EVENT_TYPES,
    variables: { currentPage: 1, pageSize: 50, searchQuery: '' },
  });
  // Without an answer the list is empty rather than undefined, so the form can render at once.
  // `||` lets `colour` stand in for an empty colour code as well as for null.
  const items = (data?.eventTypes.eventTypes ?? []).map(({ eventTypeId, name, colorCode }) => ({
    value: eventTypeId ?? '',
    label: name,
    color: colorCode || colour,
  }));
  return { items, ...answer };
}

/**
 * Brings a start time from the server into the same form as the `startDate` that is sent, so that
 * the two can be compared. If `readTime` gives nothing, the epoch takes its place, so such an
 * event can't pass for one of the present.
 */
const dayOf = (value: Dated['startDate']) => dayKey(readTime(value) ?? new Date(0));

type Type = { value: string; label: string | null };
/** Tells `useSendOnce` how to describe an event to the person, and how to find it among the school's events. */
const once = (types: readonly Type[]): Once<VariablesOf<typeof CREATE_CALENDAR_EVENT>> => ({
  says({ createCalanderEventInput: { title, startDate, eventTypeId, location, description } }) {
    const type = types.find(({ value }) => value === eventTypeId)?.label;
    return joinParts([`${title}, ${nepaliDay(startDate)} BS`, type, location, description], '\n');
  },
  async find({ createCalanderEventInput: { title, startDate, eventTypeId, location, description } }, server) {
    const wanted = [title, startDate, eventTypeId, location, description];
    // The server lists events by Nepali month, so the AD day of the event is converted first. Only
    // the month that holds this day is searched.
    const { year, month } = bsMonthOf(localNoon(startDate));
    const { getCalendarEventsByNepaliMonth: found } = await server(GET_CALENDAR_EVENTS_BY_NEPALI_MONTH, {
      nepaliMonth: month,
      nepaliYear: year,
    });
    // Gives pairs of an event's id and whether it matches. Both arrays must name the five fields
    // in the same order. The end date takes no part.
    return found.calanderEvent?.map((one) => [
      one.eventId,
      isAlike([one.title, dayOf(one.startDate), one.eventTypeId, one.location, one.description], wanted),
    ]);
  },
});

/** Adds an event of one day. Screens hold it even while it is closed, so that the event types are loaded by the time it opens. */
export function AddEventForm({ open, ...form }: AddEventFormProps) {
  const types = useEventTypes(form.colour);
  // Closing unmounts the inner form, so its hooks start anew at the next opening, while the hook
  // above runs in either case.
  return open ? <OpenForm types={types} {...form} /> : null;
}

type OpenFormProps = Omit<AddEventFormProps, 'open'> & { types: ReturnType<typeof useEventTypes> };

function OpenForm({ types, heading, centred, colour, date, onClose, onSaved }: OpenFormProps) {
  const day = dayKey(date);
  const [send] = useSendOnce(
    CREATE_CALENDAR_EVENT,
    { done: ['Event created'], refused: ['Failed to create event'], as: 'line' },
    once(types.items),
  );
  // The day is part of the name, so forms for two different days go by different names.
  const { form, change, typed, kept, sending, begin, deliver } = useForm(`event of ${day}`, {
    title: '',
    eventTypeId: '',
    location: '',
    description: '',
  });
  const { title, location, description } = form;
  // The first type counts until another one is chosen. The types may come after the form has opened.
  const eventTypeId = chosenOf(types.items, form.eventTypeId);

  async function create() {
    // A title of spaces alone counts as missing, because the input below is trimmed in the same
    // way.
    if (!title.trim()) return toast('error', 'Event title is required');
    // This tests the effective choice, including the default, not the raw field of the form. It
    // can still be empty while there are no types.
    if (!eventTypeId) return toast('error', 'Please select an event type');
    // Start and end carry the same day key. A location typed as " Hall " goes out as "Hall", and
    // one left blank goes out as null.
    const input = {
      title: title.trim(),
      eventTypeId,
      startDate: day,
      endDate: day,
      location: location.trim() || null,
      description: description.trim() || null,
    };
    if (await deliver(send({ createCalanderEventInput: input }, { begin }), onClose)) onSaved?.(date);
  }
  return (
    <Sheet fixed open centred={centred} onClose={onClose} title={heading}>
      <SheetPage
        footer={
          <Button
            label="Create Event"
            icon={Plus}
            color={colour}
            disabled={types.loading && !eventTypeId}
            busy={sending}
            busyLabel="Saving…"
            onPress={create}
          />
        }
      >
        {kept}
        <Field label="Title *" placeholder="Event title" color={colour} {...typed('title')} />
        <ChipRow
          labelled
          label="Event type *"
          items={types.items}
          value={eventTypeId}
          onSelect={(id) => change({ eventTypeId: id })}
          isLoading={types.loading}
          color={Colors.primary}
          empty="No event types configured yet."
          error={types.failed ? explain(types.error) : null}
          onRetry={types.refetch}
        />
        <Field label="Location" placeholder="e.g. School Hall" color={colour} {...typed('location')} />
        <Field
          label="Description"
          placeholder="Details (optional)"
          color={colour}
          {...typed('description')}
          multiline
        />
      </SheetPage>
    </Sheet>
  );
}
