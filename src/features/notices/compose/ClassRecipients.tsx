/*
 * Lets a person gather pairs of a class and a section in a card that keeps no choice of its own.
 * The parent holds the list, the class and the section in the field, and every change goes up
 * through `onChange`. The steps follow one another: a class opens its sections, a section becomes
 * `chosen`, and the button moves it to the list.
 */
import Plus from 'lucide-react-native/icons/plus';
import X from 'lucide-react-native/icons/x';
import { GET_CLASSROOMS_QUERY, GET_SECTIONS_QUERY } from '@/api/teacher';
import { useAsk } from '@/data/ask';
import { choicesOf } from '@/data/choices';
import { Button, IconButton } from '@/ui/Button';
import { Card, Line } from '@/ui/Card';
import { useScreenColors } from '@/ui/palette';
import { Select } from '@/ui/Select';
import { Words } from '@/ui/Words';
import { isAmong, nameOf, type Recipient } from './recipients';

type ClassRecipientsProps = {
  recipients: readonly Recipient[];
  /** The class whose sections can be chosen. */
  classId: string;
  /** The section that is chosen in the field. "Add" moves it to `recipients`. */
  chosen: Recipient | undefined;
  /**
   * A call names just the fields that change, so the parent has to merge them into the others. The
   * key `chosen` with the value undefined empties the section field.
   */
  onChange: (changes: { recipients?: readonly Recipient[]; classId?: string; chosen?: Recipient }) => void;
};

/** Chooses the classes and sections that get a notice. */
export function ClassRecipients({ recipients, classId, chosen, onChange }: ClassRecipientsProps) {
  const { primary } = useScreenColors();
  const classes = useAsk({ query: GET_CLASSROOMS_QUERY });
  const sections = useAsk({ query: GET_SECTIONS_QUERY });
  // Undefined until the classes are there and one is picked. The filter below then lets no section
  // through.
  const room = classes.data?.classrooms.find((one) => one.classId === classId);

  const { items: rooms, ...roomState } = choicesOf(classes, (data) =>
    data.classrooms.map((one) => [one.className, one.classId]),
  );
  // The query takes no class, so the choice is made here: with the `sectionIds` s1 and s3, the
  // sections s1, s2 and s3 leave s1 and s3. A section without an id is dropped.
  const { items, ...sectionState } = choicesOf(sections, (data) =>
    data.sections
      .filter((one) => one.sectionId && room?.sectionIds?.includes(one.sectionId))
      .map((one) => [one.sectionName, one.sectionId]),
  );
  // The names are stored beside the ids at the moment of the pick, so the list can show a
  // recipient after another class is selected.
  const choose = (sectionId: string) =>
    onChange({
      chosen: {
        classId,
        className: room?.className ?? '',
        sectionId,
        sectionName: items.find(({ value }) => value === sectionId)?.label ?? '',
      },
    });
  // Does nothing without a chosen section. A pair that is already in the list is not added twice,
  // but the field is emptied all the same. The class stays selected, ready for its next section.
  const add = () =>
    chosen &&
    onChange({ recipients: isAmong(recipients, chosen) ? recipients : [...recipients, chosen], chosen: undefined });

  return (
    <Card framed>
      <Words strong>Specific class recipients</Words>
      <Select
        look="filter"
        small={false}
        label="Class"
        placeholder={roomState.isLoading ? 'Loading classes...' : 'Select class'}
        items={rooms}
        value={classId}
        onSelect={(id) => onChange({ classId: id, chosen: undefined })}
        color={primary}
        {...roomState}
      />
      <Select
        look="filter"
        small={false}
        label="Section"
        placeholder={
          !classId ? 'Select class first' : sectionState.isLoading ? 'Loading sections...' : 'Select section'
        }
        items={items}
        value={chosen?.sectionId ?? ''}
        onSelect={choose}
        isDisabled={!classId}
        color={primary}
        {...sectionState}
      />
      <Button label="Add Class Section" icon={Plus} onPress={add} />
      {recipients.map((one) => {
        const name = nameOf(one);
        // The two ids make a unique key because `add` lets no pair in twice. Removal compares the
        // objects themselves, so it takes out exactly this row.
        return (
          <Line key={`${one.classId}_${one.sectionId}`} apart>
            <Words>{name}</Words>
            <IconButton
              label={`Remove ${name}`}
              icon={X}
              onPress={() => onChange({ recipients: recipients.filter((other) => other !== one) })}
            />
          </Line>
        );
      })}
    </Card>
  );
}
