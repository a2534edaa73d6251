import Plus from 'lucide-react-native/icons/plus';
import { useState } from 'react';
import type { VariablesOf } from '@/api/graphql';
import { CREATE_CALENDAR_EVENT, GET_CALENDAR_EVENTS_BY_NEPALI_MONTH, GET_EVENT_TYPES } from '@/api/shared';
import { explain, useAsk } from '@/data/ask';
import { type Once, useSendOnce } from '@/data/sendOnce';
import { Button } from '@/ui/Button';
import { ChipRow } from '@/ui/ChipRow';
import { Field } from '@/ui/Field';
import { Sheet, SheetPage } from '@/ui/Sheet';
import { toast } from '@/ui/toast';
import { type Dated, readTime, rowsOf } from './events';
import { bsMonthOf, dayKey, localNoon } from './months';

type AddEventFormProps = {
  open: boolean;
  /** The day of the new event; each opening brings a new object. */
  date: Date;
  heading: string;
  colour: string;
  centred?: boolean;
  onClose: () => void;
  /** Gets the `date` under which the event was entered: by then the form may stand open for another. */
  onSaved: (date: Date) => void;
};

function useEventTypes(colour: string) {
  const { data, ...answer } = useAsk({
    query: GET_EVENT_TYPES,
    variables: { currentPage: 1, pageSize: 50, searchQuery: '' },
  });
  const items = rowsOf(data?.eventTypes?.eventTypes).map(({ eventTypeId, name, colorCode }) => ({
    value: eventTypeId ?? '',
    label: name,
    color: colorCode || colour,
  }));
  return { items, ...answer };
}

const dayOf = (value: Dated['startDate']) => dayKey(readTime(value) ?? new Date(0));

const ONCE: Once<VariablesOf<typeof CREATE_CALENDAR_EVENT>> = {
  async find({ createCalanderEventInput: { title, startDate, eventTypeId } }, server) {
    const { year, month } = bsMonthOf(localNoon(startDate));
    const { getCalendarEventsByNepaliMonth: found } = await server(GET_CALENDAR_EVENTS_BY_NEPALI_MONTH, {
      nepaliMonth: month,
      nepaliYear: year,
    });
    return found?.calanderEvent
      ?.filter((one) => one?.title === title && one.eventTypeId === eventTypeId && dayOf(one.startDate) === startDate)
      .map((one) => one?.eventId ?? null);
  },
};

/** Adds an event of one day. It stays in its screen's tree, so that the types are there when it opens. */
export function AddEventForm({ open, date, heading, colour, centred, onClose, onSaved }: AddEventFormProps) {
  const types = useEventTypes(colour);
  const [send, sending] = useSendOnce(
    CREATE_CALENDAR_EVENT,
    { done: ['Event created'], refused: ['Failed to create event'], as: 'line' },
    ONCE,
  );
  return (
    <Sheet open={open} centred={centred} onClose={onClose} title={heading}>
      <Fields
        types={types}
        colour={colour}
        saving={sending}
        onCreate={async ({ title, eventTypeId, location, description }) => {
          const day = dayKey(date);
          const input = { title, eventTypeId, startDate: day, endDate: day, location, description };
          if (await send({ createCalanderEventInput: input })) onSaved(date);
        }}
      />
    </Sheet>
  );
}

type Input = VariablesOf<typeof CREATE_CALENDAR_EVENT>['createCalanderEventInput'];

type FieldsProps = {
  types: ReturnType<typeof useEventTypes>;
  colour: string;
  saving: boolean;
  onCreate: (input: Omit<Input, 'startDate' | 'endDate'>) => Promise<void>;
};

function Fields({ types, colour, saving, onCreate }: FieldsProps) {
  const [title, setTitle] = useState('');
  const [typeId, setTypeId] = useState(types.items[0]?.value ?? '');
  const [location, setLocation] = useState('');
  const [description, setDescription] = useState('');

  function create() {
    if (!title.trim()) return toast('error', 'Event title is required');
    if (!typeId) return toast('error', 'Please select an event type');
    return onCreate({
      title: title.trim(),
      eventTypeId: typeId,
      location: location.trim() || null,
      description: description.trim() || null,
    });
  }
  return (
    <SheetPage
      footer={
        <Button label="Create Event" icon={Plus} color={colour} busyLabel="Saving…" busy={saving} onPress={create} />
      }
    >
      <Field label="Title *" placeholder="Event title" color={colour} value={title} onChangeText={setTitle} />
      <ChipRow
        labelled
        label="Event type *"
        items={types.items}
        value={typeId}
        onSelect={setTypeId}
        isLoading={types.loading}
        empty="No event types configured yet."
        error={types.failed ? explain(types.error) : null}
        onRetry={types.refetch}
      />
      <Field
        label="Location"
        placeholder="e.g. School Hall"
        color={colour}
        value={location}
        onChangeText={setLocation}
      />
      <Field
        label="Description"
        placeholder="Details (optional)"
        color={colour}
        value={description}
        onChangeText={setDescription}
        multiline
      />
    </SheetPage>
  );
}
