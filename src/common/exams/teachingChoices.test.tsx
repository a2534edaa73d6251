/*
 * Checks which classes and subjects a teacher is offered, first through the pure functions with a
 * small tree of classes, then through the hook inside a real filter form. The same tree and
 * examination lists serve both halves, and the server's answers are replaced in the last test.
 * That test goes through the levels in order, because choosing an examination and then a class is
 * what starts the later requests.
 */
import { act, screen, waitFor } from '@testing-library/react-native';
import { useEffect } from 'react';
import { open, press } from '@/common/testing';
import { FilterAccordion } from '@/ui/FilterAccordion';
import { useCascade } from '@/ui/useCascade';
import { type AssignedClass, subjectsTaught, teachingChoices, useTeachingChoices } from './teachingChoices';

const mockYear = { academicYearId: 'y', loading: false, error: undefined, refetch: jest.fn() };
// Jest moves this call above the imports and lets the factory name only outside variables that
// begin with "mock". `mockYear` is read when the hook runs, by which time it is set.
jest.mock('@/core/years', () => ({ useCurrentAcademicYear: () => mockYear }));

const section = (sectionId: string, subjects: string[] | null) => ({
  sectionId,
  sectionName: sectionId,
  subjects: subjects?.map((subjectId) => ({ subjectId, subjectName: `${subjectId} of ${sectionId}`, orderNumber: 1 })),
});
const room = (classId: string, sections: ReturnType<typeof section>[] | null) =>
  ({ classId, className: `Class ${classId}`, orderNumber: 1, sections }) as AssignedClass;
/**
 * Maths is taught in both sections of class 9 under different names, which shows which name wins.
 * Classes 8 and 7 cover null subjects and null sections.
 */
const tree = [
  room('9', [section('9A', ['maths', 'art']), section('9B', ['maths'])]),
  room('8', [section('8A', null)]),
  room('7', null),
];
const subject = (subjectId: string, displayName: string | null = null) => ({
  examSubjectId: null,
  subjectId,
  subjectName: `Exam ${subjectId}`,
  displayName,
  subjectCode: null,
  theorySubjectCode: null,
  internalSubjectCode: null,
});
/**
 * Class 10 is in the examination but not taught, and class 8 is the reverse, so only 9 and 7
 * remain, in the tree's order.
 */
const examClasses = ['7', '9', '10'].map((classId) => ({ classId, className: classId }));
const examSubjects = [subject('music'), subject('art', 'Fine arts'), subject('maths')];

// In the mode "exam", the examination's order and names win: music isn't taught and drops out, art
// shows its `displayName`, and maths falls back to `subjectName`. In the mode "section", the names
// come from the tree, and 9B has only maths.
test.each([
  [
    'of an examination, for the whole class',
    'exam',
    { exam: 'e', class: '9', section: '9B' },
    ['9', '7'],
    ['Fine arts', 'Exam maths'],
  ],
  [
    'of an examination, for one section',
    'section',
    { exam: 'e', class: '9', section: '9B' },
    ['9', '7'],
    ['maths of 9B'],
  ],
  ['without an examination', 'tree', { class: '9', section: '9A' }, ['9', '8', '7'], ['maths of 9A', 'art of 9A']],
  ['before an examination is chosen', 'exam', { class: '9' }, ['9', '8', '7'], ['maths of 9B', 'art of 9A']],
  ['for a class without sections', 'exam', { exam: 'e', class: '7' }, ['9', '7'], []],
  ['for a section without subjects', 'tree', { class: '8', section: '8A' }, ['9', '8', '7'], []],
] as const)('choices %s', (_, mode, selection, classes, subjects) => {
  const found = teachingChoices(mode, tree, selection, examClasses, examSubjects);
  expect(found.class.map((one) => one.value)).toEqual(classes);
  expect(found.subject.map((one) => one.label)).toEqual(subjects);
});

test('nothing can be chosen until the classes and subjects of the examination have come', () => {
  // The two examination lists are left out and default to empty, as they are while loading, so
  // narrowing leaves nothing.
  const { class: classes, subject: subjects } = teachingChoices('exam', tree, { exam: 'e', class: '9' });
  expect([classes, subjects]).toEqual([[], []]);
});

test('a subject of several classes is listed once', () => {
  const more = [...tree, room('10', [section('10A', ['art', 'music'])])];
  // Setting a key again in a `Map` replaces its value but keeps its place: art stays second, yet
  // takes its name from 10A.
  expect(subjectsTaught(more).map((one) => one.label)).toEqual(['maths of 9B', 'art of 10A', 'music of 10A']);
  expect(subjectsTaught(more, '10').map((one) => one.value)).toEqual(['art', 'music']);
});

let choose: (level: 'exam' | 'class', value: string) => void;
function Filters() {
  const cascade = useCascade(['exam', 'class', 'section', 'subject']);
  const choices = useTeachingChoices('exam', cascade.values);
  // Without a dependency list the effect runs after every render, so the test always calls the
  // latest `select`.
  useEffect(() => {
    choose = cascade.select;
  });
  return (
    <FilterAccordion
      fields={(['exam', 'class', 'section', 'subject'] as const).map((level) => cascade.field(level, choices[level]))}
    />
  );
}

test('a list that failed or was refused says so below its field, with "Try Again"', async () => {
  let lost = true;
  const fine = { success: true, message: null };
  await open(<Filters />, {
    GetExamsByYear: () => ({
      findExamsByYear: { ...fine, exams: [{ examId: 'e', examName: 'E', resultV2Enabled: null }] },
    }),
    // `lost` is read at each request, so clearing it later makes the retry succeed.
    GetTeacherAssignedClasses: () =>
      lost ? new Error('No classes now') : { getTeacherAssignedClasses: { ...fine, classes: tree } },
    GetAssignedClasses: () => ({ getAssignedClasses: { ...fine, classes: examClasses } }),
    GetAssignedSubjects: () => ({ getAssignedSubjects: { success: false, message: 'Not set up', subjects: null } }),
  });
  await screen.findByText('No classes now');
  await act(async () => choose('exam', 'e'));
  // The class list is empty because its request failed, so the hint about having no classes would
  // mislead beside the error.
  expect(screen.queryByText('No assigned classes found')).toBeNull();
  lost = false;
  await press('Try Again: Class');
  await waitFor(() => expect(screen.queryByText('No classes now')).toBeNull());
  // The subjects are requested once both examination and class are known. Their refusal arrives as
  // `success: false`, not as a thrown error, and has to show before any section is chosen.
  await act(async () => choose('class', '9'));
  await screen.findByText('Not set up');
});
