/*
 * Shows one of two lists at a time, students or parents, and lets the person tick people in it.
 * The choice belongs to the caller: a press sends the changed lists through `onChange`, and the
 * ticks, the counts and the chips follow from the `chosen` that comes back. The rows and the
 * search text come from `people`. Just the open tab is state of this component, so changing tabs
 * loses no choice.
 */
import Check from 'lucide-react-native/icons/check';
import CircleUser from 'lucide-react-native/icons/circle-user';
import X from 'lucide-react-native/icons/x';
import { useState } from 'react';
import { ActivityIndicator, View } from 'react-native';
import { ListFoot } from '@/data/paged';
import { Button, IconButton } from '@/ui/Button';
import { Column, Line } from '@/ui/Card';
import { ChipRow } from '@/ui/ChipRow';
import { FailureLine } from '@/ui/ErrorScreen';
import { Press } from '@/ui/Press';
import { SearchField } from '@/ui/SearchField';
import { ScrollView } from '@/ui/scrolling';
import { firstText, joinParts } from '@/ui/text';
import { Colors, Radius, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import type { PeopleTab, Person, usePeople } from './people';

/** The fixed height of the list, so that nothing below it moves during a search. It cuts a row in half, to show that the list goes on. */
const HEIGHT = 270;

/**
 * The keys are the tab names, so `chosen[tab]` and `{ [tab]: … }` serve both lists with the same
 * code.
 */
type Chosen = Record<PeopleTab, readonly Person[]>;
type PeoplePickerProps = {
  people: ReturnType<typeof usePeople>;
  chosen: Chosen;
  /**
   * Gets just the lists that change, so the caller must merge them into the choice. A press on a
   * row sends one list, and removing a chip sends both.
   */
  onChange: (changes: Partial<Chosen>) => void;
};

/** Two lists to choose students and parents from. The chosen people are shown below. */
export function PeoplePicker({ people, chosen, onChange }: PeoplePickerProps) {
  // Selects which list is shown. The search text is not kept per tab here: both tabs show the same
  // `people.typed`.
  const [tab, setTab] = useState<PeopleTab>('students');
  const list = people[tab];
  // Both kinds together for the chips, students first, whichever tab is open.
  const all = [...chosen.students, ...chosen.parents];
  // Compares IDs and not objects, so a person stays ticked when a search or reload brings the same
  // person as a new object.
  const isChosen = ({ id }: Person) => chosen[tab].some((one) => one.id === id);
  // Gives a new list and leaves the old one unchanged. A person who isn't in it makes no
  // difference, so a chip can take its person out of both lists without knowing the kind.
  const without = (some: readonly Person[], { id }: Person) => some.filter((one) => one.id !== id);
  // The order of the cases in the list matters. Rows that are there stay visible even while more
  // are loading or after a failure, which then shows at their foot. Without rows, loading comes
  // first, then trouble, and "No matching" appears when neither applies.
  return (
    <View style={{ gap: Spacing.md }}>
      <ChipRow
        label="People"
        items={[
          { value: 'students', label: `Students (${chosen.students.length})` },
          { value: 'parents', label: `Parents (${chosen.parents.length})` },
        ]}
        value={tab}
        onSelect={setTab}
      />
      <SearchField
        label={`Search ${tab}`}
        placeholder={`Search ${tab} by name, ID or phone`}
        value={people.typed}
        onChange={people.type}
      />
      <View style={{ height: HEIGHT }}>
        {list.rows.length ? (
          <ScrollView nestedScrollEnabled>
            {list.rows.map((person) => (
              <PersonRow
                key={person.id}
                person={person}
                chosen={isChosen(person)}
                onPress={() =>
                  onChange({ [tab]: isChosen(person) ? without(chosen[tab], person) : [...chosen[tab], person] })
                }
              />
            ))}
            {list.loadingMore || list.failure ? (
              <ListFoot list={list} />
            ) : list.more ? (
              <Button look="plain" label="Load more" onPress={list.loadMore} />
            ) : null}
          </ScrollView>
        ) : list.loading ? (
          <ActivityIndicator aria-label={`Loading ${tab}`} color={Colors.primary} />
        ) : list.trouble ? (
          <FailureLine text="Could not load people. Pull down or try again." onRetry={list.refetch} of="People" />
        ) : (
          <Words quiet aria-live="polite">{`No matching ${tab} found.`}</Words>
        )}
      </View>
      {all.length ? (
        <Line wrap>
          {all.map((person) => (
            <ChosenChip
              key={person.id}
              name={firstText(person.name, 'School member')}
              onRemove={() =>
                onChange({ students: without(chosen.students, person), parents: without(chosen.parents, person) })
              }
            />
          ))}
        </Line>
      ) : null}
    </View>
  );
}

type PersonRowProps = { person: Person; chosen: boolean; onPress: () => void };

/**
 * The row is a checkbox to screen readers, so its state doesn't rest on colour and tick alone. The
 * second line falls back to "School member" when ID, class, section and phone give no text.
 */
const PersonRow = ({ person, chosen, onPress }: PersonRowProps) => (
  <Press
    role="checkbox"
    aria-checked={chosen}
    onPress={onPress}
    style={({ pressed }) => ({
      minHeight: 56,
      justifyContent: 'center',
      marginBottom: Spacing.xs,
      paddingVertical: Spacing.xs,
      paddingHorizontal: Spacing.md,
      borderWidth: 1,
      borderColor: chosen ? Colors.primary : Colors.border,
      borderRadius: Radius.md,
      opacity: pressed ? 0.6 : 1,
    })}
  >
    <Line gap="md">
      <CircleUser size={24} color={chosen ? Colors.primary : Colors.textSecondary} />
      <Column>
        <Words strong>{person.name}</Words>
        <Words size="sm" quiet>
          {joinParts([person.generatedId, person.className, person.sectionName, person.phone], ' · ') ||
            'School member'}
        </Words>
      </Column>
      {chosen ? <Check size={20} color={Colors.primary} /> : null}
    </Line>
  </Press>
);

/**
 * The full width is the limit and the name may take two lines, so a long name can't push the chip
 * out of the row. The button repeats the name, since several chips would otherwise all say
 * "Remove".
 */
const ChosenChip = ({ name, onRemove }: { name: string; onRemove: () => void }) => (
  <Line
    gap="xs"
    style={{
      maxWidth: '100%',
      paddingLeft: Spacing.md,
      borderRadius: Radius.full,
      backgroundColor: Colors.primaryLight,
    }}
  >
    <Words size="sm" strong lines={2} color={Colors.primary}>
      {name}
    </Words>
    <IconButton label={`Remove ${name}`} icon={X} size={16} color={Colors.primary} onPress={onRemove} />
  </Line>
);
