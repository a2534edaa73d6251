/*
 * Corrects a student's name, phone, roll number and room in a sheet and sends the result as an
 * update. The form holds a full set of values, but just those that differ from its first values
 * count as changes. These changes are laid over the newest record, both for what the fields show
 * and for the message to the server. The form is mounted while `open` is true, so each opening
 * starts with fresh first values.
 */
import Save from 'lucide-react-native/icons/save';
import { useState } from 'react';
import { useForm } from '@/core/form';
import { useEdit } from '@/data/edit';
import { Button } from '@/ui/Button';
import { tell } from '@/ui/dialogs';
import { Field } from '@/ui/Field';
import { Sheet, SheetPage } from '@/ui/Sheet';
import { UPDATE_STUDENT_FROM_LIST } from '../documents';
import {
  beginOf,
  type Changes,
  changesIn,
  inClass,
  inputOf,
  inRoom,
  isOutdated,
  missingIn,
  roomOf,
  withChanges,
} from './edit';
import { RoomFields } from './RoomFields';
import type { Student } from './student';

type EditStudentProps = {
  open: boolean;
  onClose: () => void;
  student: Student;
  /** Asks the server for the record as it is now. */
  read: () => Promise<Student | undefined>;
};

/** The form that corrects a student's record. */
export const EditStudent = ({ open, ...record }: EditStudentProps) => (open ? <Correction {...record} /> : null);

function Correction({ onClose, student, read }: Omit<EditStudentProps, 'open'>) {
  // `student` may change while the form is open. Then the form shows the new values, except in fields that the person has changed.
  const [[begun, room]] = useState(() => [beginOf(student), JSON.stringify(roomOf(student))] as const);
  // `room` was fixed when the form was mounted, so this text stays the same when a newer record
  // puts the student in another class.
  const { form, change, kept, sending, begin, deliver } = useForm(`student ${student.studentId} in ${room}`, begun);
  // The comparison is with `begun` and not with `student`. Otherwise a phone number that a
  // colleague corrects meanwhile would differ from the form's old one and be sent back as a change
  // of this person.
  const changes = changesIn(form, begun);
  // The changes are laid over the record first, so a record without a section passes once the
  // person has chosen one.
  const missing = (record: Student) => missingIn(withChanges(record, changes));
  const [edit] = useEdit(
    UPDATE_STUDENT_FROM_LIST,
    (input: ReturnType<typeof inputOf>) => ({ input }),
    {
      done: ['Student updated', 'Student updated successfully.'],
      refused: ['Update failed', 'Please try again.'],
    },
    {
      read,
      asSent: (record) => inputOf(record, {}),
      together: ['classId', 'sectionId', 'groupId'],
      // The class check must come first. `withChanges` drops an outdated room, so `missing` would
      // find the record's own class and section complete and return an empty text. Example:
      // section b was chosen in class c8 and `now` says c9, which gives the message about the
      // class.
      fault: (now) =>
        isOutdated(now, changes)
          ? 'The student is in another class now. Please look at class, section and group again.'
          : missing(now),
    },
  );
  async function save() {
    if (missing(student)) return tell('Missing details', missing(student));
    // `onClose` is handed over instead of being called here, so the form can stay with its text
    // when the save fails.
    await deliver(edit(student, inputOf(student, changes), { begin }), onClose);
  }
  return (
    <Sheet open onClose={onClose} title="Edit Student" subtitle="Student Profile" fixed height={0.94}>
      <SheetPage gap="md">
        {kept}
        <StudentFields values={withChanges(student, changes)} changes={changes} onChange={change} />
        <Button label="Save Changes" busyLabel="Saving..." busy={sending} icon={Save} onPress={save} />
      </SheetPage>
    </Sheet>
  );
}

type FieldsProps = {
  values: ReturnType<typeof withChanges>;
  changes: Changes;
  onChange: (changes: Changes) => void;
};

function StudentFields({ values, changes, onChange }: FieldsProps) {
  const { classId, sectionId, groupIds } = values;
  const text = (name: 'firstName' | 'lastName' | 'phone' | 'rollNumber', label: string) => ({
    label,
    placeholder: label,
    value: values[name],
    // `values` also holds what a newer record brought in, so it must not be passed on here: a
    // colleague's correction would become a change of this person.
    onChangeText: (typed: string) => onChange({ ...changes, [name]: typed }),
  });
  // A section or group is stored together with the class that the form shows. Choosing the shown
  // class again does nothing, because `inClass` would empty section and group. The empty choice of
  // a group becomes an empty list, not a list with an empty id.
  function choose(level: 'class' | 'section' | 'group', value: string) {
    if (level === 'section') onChange(inRoom(changes, classId, { sectionId: value }));
    else if (level === 'group') onChange(inRoom(changes, classId, { groupIds: value ? [value] : [] }));
    else if (value !== classId) onChange(inClass(changes, value));
  }
  // The group field has room for one group, so a student in g1 and g2 appears under g1. Both are
  // kept until a group or another class is chosen.
  return (
    <>
      <Field {...text('firstName', 'First Name')} />
      <Field {...text('lastName', 'Last Name')} />
      <Field {...text('phone', 'Phone')} keyboardType="phone-pad" />
      <RoomFields room={{ class: classId, section: sectionId, group: groupIds[0] ?? '' }} onSelect={choose} />
      <Field {...text('rollNumber', 'Roll Number')} keyboardType="number-pad" />
    </>
  );
}
