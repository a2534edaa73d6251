/*
 * Links a class, and then its subjects, to an examination. The chosen class decides which subjects
 * `useSubjects` loads, and the summary shows what the buttons would send. Class and subjects go
 * out as two separate mutations with their own busy flags, so assigning the subjects doesn't
 * assign the class as well.
 */
import { useState } from 'react';
import { useClasses } from '@/common/classes/rooms';
import { useSend } from '@/data/send';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { tell } from '@/ui/dialogs';
import { FailureLine } from '@/ui/ErrorScreen';
import { Section } from '@/ui/Section';
import { Words } from '@/ui/Words';
import { ASSIGN_CLASS, ASSIGN_SUBJECT } from '../documents';
import { outcome, PickerCard, SetupPage, useExamChoice, useSubjects } from './parts';

/** Assigns a class to an examination, and all subjects of that class. */
export function ExamAssignmentsScreen() {
  const { exams, exam, examId, setExam } = useExamChoice();
  const classes = useClasses();
  const [classId, setClass] = useState('');
  const subjects = useSubjects(classId);
  // Looked up in the loaded classes, so it stays undefined until they contain the chosen id. The
  // handlers test this and not `classId`, which keeps an id that isn't in the list from being
  // sent.
  const room = classes.items.find((one) => one.value === classId);
  const [assignClass, assigningClass] = useSend(ASSIGN_CLASS, outcome('Class assigned', 'Assign failed'));
  const [assignSubjects, assigningSubjects] = useSend(ASSIGN_SUBJECT, outcome('Subjects assigned', 'Assign failed'));

  const handleAssignClass = () =>
    exam && room
      ? assignClass({ input: [{ examId, classId }] })
      : tell('Select exam and class', 'Choose both exam and class first.');
  // All subjects travel in one mutation: three subjects give three entries with the same `examId`
  // and `classId`. An empty list ends in the message, so no empty input is sent.
  const handleAssignSubjects = () =>
    exam && room && subjects.items.length
      ? assignSubjects({ input: subjects.items.map((one) => ({ examId, classId, subjectId: one.value })) })
      : tell('Select exam and class', 'Choose an exam and class with subjects first.');

  // The failure is tested first and loading second, so a 0 means that the class has no subjects to
  // show and not that the answer is still missing.
  const count = subjects.error ? '—' : subjects.isLoading ? 'Loading...' : subjects.items.length;
  return (
    <SetupPage title="Classes & Subjects">
      <PickerCard label="Exam" {...exams} value={examId} onSelect={setExam} />
      <PickerCard label="Class" {...classes} value={classId} onSelect={setClass} />
      <Section title="Assignment Summary">
        <Card>
          <Words>Exam: {exam?.label ?? 'Not selected'}</Words>
          <Words>Class: {room?.label ?? 'Not selected'}</Words>
          <Words>Subjects: {count}</Words>
          {subjects.error ? <FailureLine text={subjects.error} onRetry={subjects.onRetry} of="Subjects" /> : null}
          {subjects.items.map((one) => (
            <Words key={one.value} quiet>
              • {one.label}
            </Words>
          ))}
        </Card>
      </Section>
      <Button label="Assign Class" busyLabel="Assigning..." busy={assigningClass} onPress={handleAssignClass} />
      <Button
        label="Assign All Subjects"
        busyLabel="Assigning..."
        busy={assigningSubjects}
        onPress={handleAssignSubjects}
      />
    </SetupPage>
  );
}
