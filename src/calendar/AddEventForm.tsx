import Plus from 'lucide-react-native/icons/plus';
import { useState } from 'react';
import { Pressable, ScrollView, Text, TextInput, type TextInputProps, View } from 'react-native';
import type { VariablesOf } from '@/api/graphql';
import { CREATE_CALENDAR_EVENT, GET_EVENT_TYPES } from '@/api/shared';
import { Button } from '@/ui/Button';
import { useAsk, useSend } from '@/ui/data';
import { Sheet } from '@/ui/Sheet';
import { toast } from '@/ui/toast';
import { Colors, FontSize, FontWeight, Radius, Spacing, tint } from '@/ui/tokens';
import { rowsOf } from './events';
import { dayKey } from './months';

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

/** Adds an event of one day. It stays in its screen's tree, so that the types are there when it opens. */
export function AddEventForm({ open, date, heading, colour, centred, onClose, onSaved }: AddEventFormProps) {
  const types = useAsk({ query: GET_EVENT_TYPES, variables: { currentPage: 1, pageSize: 50, searchQuery: '' } });
  const [form, setForm] = useState({ date, number: 0 });
  if (form.date !== date) setForm({ date, number: form.number + 1 });
  const [send, sending] = useSend(CREATE_CALENDAR_EVENT, {
    done: ['Event created'],
    refused: ['Failed to create event'],
    as: 'line',
  });
  return (
    <Sheet open={open} centred={centred} onClose={onClose} title={heading}>
      <Fields
        key={form.number}
        types={rowsOf(types.data?.eventTypes?.eventTypes)}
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
type EventType = { eventTypeId?: string | null; name?: string | null; colorCode?: string | null };

type FieldsProps = {
  types: EventType[];
  colour: string;
  saving: boolean;
  onCreate: (input: Omit<Input, 'startDate' | 'endDate'>) => Promise<void>;
};

function Fields({ types, colour, saving, onCreate }: FieldsProps) {
  const [title, setTitle] = useState('');
  const [typeId, setTypeId] = useState(types[0]?.eventTypeId ?? '');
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
    <>
      <ScrollView
        keyboardShouldPersistTaps="handled"
        style={{ flexGrow: 0 }}
        contentContainerStyle={{ gap: Spacing.base, paddingHorizontal: Spacing.base }}
      >
        <Field label="Title *" placeholder="Event title" value={title} onChangeText={setTitle} />
        <View role="radiogroup" aria-label="Event type" style={{ gap: Spacing.xs }}>
          <Label text="Event type *" />
          {types.length ? (
            <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: Spacing.sm }}>
              {types.map((type) => (
                <TypeChip
                  key={type.eventTypeId}
                  name={type.name ?? ''}
                  colour={type.colorCode || colour}
                  chosen={type.eventTypeId === typeId}
                  onChoose={() => setTypeId(type.eventTypeId ?? '')}
                />
              ))}
            </View>
          ) : (
            <Text style={{ fontSize: FontSize.base, color: Colors.textSecondary }}>No event types configured yet.</Text>
          )}
        </View>
        <Field label="Location" placeholder="e.g. School Hall" value={location} onChangeText={setLocation} />
        <Field
          label="Description"
          placeholder="Details (optional)"
          value={description}
          onChangeText={setDescription}
          multiline
        />
      </ScrollView>
      <Button
        label="Create Event"
        icon={Plus}
        color={colour}
        busyLabel="Saving…"
        busy={saving}
        onPress={create}
        style={{ margin: Spacing.base, marginBottom: 0 }}
      />
    </>
  );
}

const Label = ({ text }: { text: string }) => (
  <Text style={{ fontSize: FontSize.sm, fontWeight: FontWeight.semibold, color: Colors.textSecondary }}>{text}</Text>
);

const Field = ({ label, multiline, ...input }: TextInputProps & { label: string }) => (
  <View style={{ gap: Spacing.xs }}>
    <Label text={label} />
    <TextInput
      aria-label={label}
      multiline={multiline}
      placeholderTextColor={Colors.textSecondary}
      style={{
        minHeight: multiline ? 80 : 44,
        padding: Spacing.md,
        borderWidth: 1,
        borderColor: Colors.border,
        borderRadius: Radius.md,
        fontSize: FontSize.base,
        color: Colors.text,
        textAlignVertical: multiline ? 'top' : 'center',
      }}
      {...input}
    />
  </View>
);

type TypeChipProps = { name: string; colour: string; chosen: boolean; onChoose: () => void };

const TypeChip = ({ name, colour, chosen, onChoose }: TypeChipProps) => (
  <Pressable
    role="radio"
    aria-checked={chosen}
    onPress={onChoose}
    style={{
      minHeight: 44,
      maxWidth: '100%',
      flexDirection: 'row',
      alignItems: 'center',
      gap: Spacing.sm,
      paddingHorizontal: Spacing.md,
      borderWidth: 1,
      borderColor: chosen ? colour : Colors.border,
      borderRadius: Radius.full,
      backgroundColor: chosen ? tint(colour, '14') : Colors.surface,
    }}
  >
    <View style={{ width: 8, height: 8, borderRadius: 4, backgroundColor: colour }} />
    <Text
      numberOfLines={1}
      style={{
        flexShrink: 1,
        fontSize: FontSize.base,
        fontWeight: chosen ? FontWeight.bold : FontWeight.regular,
        color: chosen ? colour : Colors.text,
      }}
    >
      {name}
    </Text>
  </Pressable>
);
