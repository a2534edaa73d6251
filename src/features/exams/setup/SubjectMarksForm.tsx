/*
 * Sends the full marks and credit hours of one subject for the examination that the parent passes
 * in. The class decides which subjects can be chosen, and both ids must be there before anything
 * is sent. The typed texts become numbers at the moment of saving, so the form can hold unfinished
 * input until then.
 */
import { useClasses } from '@/common/classes/rooms';
import { useForm } from '@/core/form';
import { typedMark } from '@/core/money';
import { useSend } from '@/data/send';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { tell } from '@/ui/dialogs';
import { Field } from '@/ui/Field';
import { Section } from '@/ui/Section';
import { useCascade } from '@/ui/useCascade';
import { Words } from '@/ui/Words';
import { ASSIGN_MARKS } from '../documents';
import { outcome, PickerCard, useSubjects } from './parts';

/**
 * The names are keys of `FIRST` and of the form. Fields and error messages both use this list, so
 * a message shows the same label as the field it is about.
 */
const FIELDS = [
  ['theoryFullMark', 'Theory Full Mark'],
  ['practicalFullMark', 'Practical Full Mark'],
  ['theoryCreditHour', 'Theory Credit Hour'],
  ['practicalCreditHour', 'Practical Credit Hour'],
] as const;

const FIRST = { theoryFullMark: '75', practicalFullMark: '25', theoryCreditHour: '', practicalCreditHour: '' };

/** Sets the full marks and the credit hours of a subject in a class. The form doesn't show the stored ones. */
export function SubjectMarksForm({ examId }: { examId: string }) {
  // The subject comes after the class because `useSubjects` loads its list for the chosen class,
  // and a subject id has no meaning without it.
  const { values, select } = useCascade(['class', 'subject']);
  const classes = useClasses();
  const subjects = useSubjects(values.class);
  // After a save the form keeps its numbers, since the next subject often has the same.
  const { form, change, typed, begin, deliver } = useForm(undefined, FIRST);
  const [send, sending] = useSend(ASSIGN_MARKS, outcome('Marks saved', 'Save failed'));

  async function handleSaveMarks() {
    const { class: classId, subject: subjectId } = values;
    if (!examId || !classId || !subjectId) return tell('Missing selection', 'Select exam, class, and subject.');
    // Collects fields that are filled but hold no number. Empty ones pass, since they have a
    // meaning of their own below. With 'abc' as the theory mark the message reads 'Theory Full
    // Mark: abc', and nothing is sent.
    const words = FIELDS.filter(([name]) => form[name].trim() && typedMark(form[name]) === undefined);
    if (words.length) return tell('Not a number', words.map(([name, label]) => `${label}: ${form[name]}`).join('\n'));
    const { theoryFullMark, practicalFullMark, ...hours } = form;
    // An empty full mark is sent as 0, but an empty credit hour stays undefined. JSON leaves out
    // undefined properties, so the request then doesn't mention that hour at all, which differs
    // from setting it to 0.
    const marks = {
      subjectId,
      theoryFullMark: typedMark(theoryFullMark) ?? 0,
      practicalFullMark: typedMark(practicalFullMark) ?? 0,
      theoryCreditHour: typedMark(hours.theoryCreditHour),
      practicalCreditHour: typedMark(hours.practicalCreditHour),
    };
    // The mutation takes a list of marks, and this form fills it with a single subject. `form` is
    // still the one from the render in which the button was pressed, so the numbers put back are
    // those that were sent.
    if (await deliver(send({ input: { examId, classId, marks: [marks] } }, { begin }))) change(form);
  }

  return (
    <>
      <PickerCard label="Class" {...classes} value={values.class} onSelect={(id) => select('class', id)} />
      <PickerCard
        label="Subject"
        {...subjects}
        empty={values.class ? undefined : 'Select a class first.'}
        value={values.subject}
        onSelect={(id) => select('subject', id)}
      />
      <Section title="Subject Marks">
        <Card>
          <Words strong>
            {subjects.items.find((one) => one.value === values.subject)?.label ?? 'No subject selected'}
          </Words>
          {FIELDS.map(([name, label]) => (
            <Field key={name} label={label} placeholder="0" inputMode="decimal" {...typed(name)} />
          ))}
          <Button label="Save Subject Marks" busyLabel="Saving..." busy={sending} onPress={handleSaveMarks} />
        </Card>
      </Section>
    </>
  );
}
