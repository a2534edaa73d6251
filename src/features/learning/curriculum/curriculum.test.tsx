/*
 * Checks how the flat lists of a curriculum become a tree, and how the teacher's screen behaves
 * against a simulated school. `school` maps the name of each request to a function that makes its
 * answer, and a test can add or leave out entries. The screen tests press what a person would
 * press, then compare the variables of the requests that were sent.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { open, press, said, setNow } from '@/common/classes/testing';
import { TeacherCurriculumScreen } from './TeacherCurriculumScreen';
import { buildCurriculumTree } from './tree';

beforeEach(() => setNow('2025-06-02T04:00:00Z'));

/**
 * Builds an entry that isn't completed. Without a `parentId` it stands for a chapter.
 */
const node = (curriculumId: string, name: string, parentId: string | null = null) => ({
  curriculumId,
  name,
  parentId,
  isCompleted: false,
  level: 0,
  visible: true,
  createdAt: null,
  lessonPlan: [],
});

test('chapters keep their order and hold the items that name them as their parent, and items hold no others', () => {
  // The second "a" replaces the name of the first but keeps its place, so "Numbers" comes before
  // "Shapes". "a11" names an item as its parent and is left out. "z" has an empty parent and
  // becomes a chapter; "y" comes after it and is attached, while "x" comes before it and is left
  // out.
  const tree = buildCurriculumTree({
    headerId: 'h',
    header: 'Part',
    parentCurriculum: [node('a', 'Old'), node('b', 'Shapes'), node('a', 'Numbers')],
    childCurriculum: [
      node('a1', 'a1', 'a'),
      node('a11', 'a11', 'a1'),
      node('x', 'x', 'z'),
      node('z', 'z', ''),
      node('y', 'y', 'z'),
    ],
  });
  // "Shapes" has `undefined` and not an empty list, which is why code that reads `children` needs
  // a default.
  expect(tree.map(({ name, children }) => [name, children?.map((one) => one.name)])).toEqual([
    ['Numbers', ['a1']],
    ['Shapes', undefined],
    ['z', ['y']],
  ]);
});

const TREE = 'GetSchoolCurriculumLessonPlanForTeacher';
const MARK = 'marksCurriculumAsCompleted';
const fine = { success: true, message: null };
const classes = ['8', '9'].map((classId) => ({ classId, className: `Class ${classId}` }));
/**
 * Both classes have "Science" but start with different subjects, so the tests can tell a kept
 * choice from an automatic one.
 */
const subjects: Record<string, string[]> = { 8: ['Maths', 'Science'], 9: ['English', 'Science'] };
const school = {
  GetTeacherAssignedClasses: () => ({ getTeacherAssignedClasses: { ...fine, classes } }),
  GetTeacherAssignedSubjects: ({ classId }: Record<string, unknown>) => ({
    getTeacherAssignedSubjects: {
      ...fine,
      subjects: subjects[String(classId)]?.map((subjectName) => ({ subjectId: subjectName, subjectName })),
    },
  }),
  // The field in the answer is the request's name with a small first letter. The answer is the
  // same for any class and subject, so the tests tell the choices apart by the variables sent.
  [TREE]: () => ({
    [TREE.replace('Get', 'get')]: [
      {
        headerId: 'h',
        header: 'Algebra',
        lessonPlan: [],
        parentCurriculum: [node('a', 'Equations')],
        childCurriculum: [node('a1', 'One unknown', 'a'), node('a2', 'Two unknowns', 'a')],
      },
    ],
  }),
};

test('a chapter is marked before its items, one after the other, until the school refuses one', async () => {
  // The answer function reads this on each call, so the same open screen can first meet a refusal
  // and later succeed.
  let refuse = true;
  const view = await open(<TeacherCurriculumScreen />, {
    ...school,
    [MARK]: ({ curriculumId }) => {
      if (curriculumId !== 'a1') return { [MARK]: fine };
      if (refuse) return { [MARK]: { success: false, message: 'The term is over.' } };
      return { [MARK]: fine };
    },
  });
  const marked = () => view.asked(MARK).map((sent) => sent.curriculumId);
  await press('Algebra');
  await press('Mark as completed: Equations');
  await screen.findByText('The term is over.');
  // "a2" isn't sent after the refusal of "a1". The tree has been asked for twice: once on opening,
  // and once after the failed attempt.
  expect([marked(), view.asked(TREE).length, said.length]).toEqual([['a', 'a1'], 2, 1]);

  refuse = false;
  await press('Mark as completed: Equations');
  // The slice drops the two marks of the first attempt. The second one begins again with the
  // chapter.
  await waitFor(() => expect(marked().slice(2)).toEqual(['a', 'a1', 'a2']));
  await waitFor(() =>
    expect(said.at(-1)).toBe('Completed: Parent chapter and 2 child item(s) have been marked as completed.'),
  );
});

test('after a change of class the subject stays if the new class has it; otherwise its first subject is chosen', async () => {
  const view = await open(<TeacherCurriculumScreen />, school);
  await screen.findByText('Algebra');
  // The filters may be folded, and their fields can't be pressed then, so they are unfolded first.
  // Waiting for "Algebra" lets the tree appear before the next choice.
  const choose = async (filter: string, option: string) => {
    const folded = screen.queryByRole('button', { name: 'Curriculum filters, tap to change' });
    if (folded) await fireEvent.press(folded);
    await press(filter);
    await press(option, 'radio');
    await screen.findByText('Algebra');
  };
  await choose('Class', 'Class 9');
  await choose('Subject', 'Science');
  await choose('Class', 'Class 8');
  // The first two pairs are automatic choices. "Science" was picked by hand and survives the
  // return to class 8, where the first subject would have been "Maths". The exact list also proves
  // that no request paired a class with a subject it lacks.
  await waitFor(() =>
    expect(view.asked(TREE).map((sent) => [sent.classId, sent.subjectId])).toEqual([
      ['8', 'Maths'],
      ['9', 'English'],
      ['9', 'Science'],
      ['8', 'Science'],
    ]),
  );
});

test('if the classes can not be loaded, the field for the class says so', async () => {
  // Opened without `school`, so the request for classes fails. Loading is then over, and the
  // filters appear with the error and a button to retry.
  await open(<TeacherCurriculumScreen />);
  await screen.findByText('No answer to GetTeacherAssignedClasses');
  screen.getByRole('button', { name: 'Try Again: Class' });
});
