/*
 * Lets a teacher choose a class and a subject, shows the curriculum of that pair and marks parts
 * of it as completed. Three requests depend on each other: the classes give a class id, which
 * allows the request for subjects, and a subject id then allows the request for the tree.
 * `offered` fills in the first choice at each step, so the page shows a curriculum without a
 * press. `useMarking` sends the marks and then loads the tree again.
 */
import BookOpen from 'lucide-react-native/icons/book-open';
import { useState } from 'react';
import { MARK_AS_COMPLETED } from '@/api/shared';
import {
  GET_SCHOOL_CURRICULUM_LESSON_PLAN_FOR_TEACHER,
  GET_TEACHER_ASSIGNED_CLASSES,
  GET_TEACHER_ASSIGNED_SUBJECTS,
} from '@/api/teacher';
import { explain, useAsk } from '@/data/ask';
import { choicesOf } from '@/data/choices';
import { unpaged } from '@/data/GrowingList';
import { type Outcome, useSend } from '@/data/send';
import { confirm, tell } from '@/ui/dialogs';
import { FilterAccordion } from '@/ui/FilterAccordion';
import type { DropdownOption } from '@/ui/Select';
import { useCascade } from '@/ui/useCascade';
import { CurriculumTree } from './CurriculumTree';
import { type TreeNode, withItems } from './tree';

/** The chosen value if it is among the items, otherwise the first item's value. */
const offered = (items: readonly DropdownOption[], value: string) =>
  (items.find((one) => one.value === value) ?? items[0])?.value ?? '';

/** The curriculum of a teacher's classes. Students see what their teacher marks as completed here. */
export function TeacherCurriculumScreen() {
  // With `stays`, a change of class leaves the chosen subject in `values`. Whether it still
  // applies is decided by `offered` below.
  const { values, field } = useCascade(['class', 'subject'], { stays: () => true });
  const classes = choicesOf(useAsk({ query: GET_TEACHER_ASSIGNED_CLASSES }), (data) =>
    data.getTeacherAssignedClasses.classes?.map((one) => [one.className, one.classId]),
  );
  // Empty until the classes have arrived, which holds back the request for subjects.
  const classId = offered(classes.items, values.class);
  const subjects = choicesOf(
    useAsk({ query: GET_TEACHER_ASSIGNED_SUBJECTS, variables: { classId }, skip: !classId }),
    (data) => data.getTeacherAssignedSubjects.subjects?.map((one) => [one.subjectName, one.subjectId]),
  );
  // If "Science" was chosen and the new class has it too, it stays; otherwise the first subject of
  // the new class is used. While there are no subjects this is empty, so the tree isn't asked for.
  const subjectId = offered(subjects.items, values.subject);
  const tree = useAsk({
    query: GET_SCHOOL_CURRICULUM_LESSON_PLAN_FOR_TEACHER,
    variables: { classId, subjectId },
    skip: !subjectId,
    whole: true,
  });
  // An empty id ends its `&&` early, so a request that was skipped for lack of an id isn't sent by
  // a reload either. `Promise.all` accepts the empty text left in its place.
  const reload = () => Promise.all([classes.onRetry(), classId && subjects.onRetry(), subjectId && tree.refetch()]);
  const { mark, marking } = useMarking(tree.refetch);

  // All three count, because the tree can't be asked for until the class and the subject are
  // known.
  const loading = classes.isLoading || subjects.isLoading || tree.loading;
  // The first class and subject are chosen automatically. Hide the filters while those load, or they would open for a moment and then fold.
  const isBeginning = loading && !tree.data && !values.class && !values.subject;
  const list = unpaged({ ...tree, loading }, tree.data?.getSchoolCurriculumLessonPlanForTeacher, reload);
  return (
    <CurriculumTree
      list={list}
      top={
        isBeginning ? null : (
          <FilterAccordion
            title="Curriculum filters"
            accentColor="#667EEA"
            fields={[
              field('class', { ...classes, value: classId }),
              field('subject', { ...subjects, value: subjectId, isDisabled: !classId }),
            ]}
          />
        )
      }
      empty={{
        icon: BookOpen,
        text: subjectId ? 'No curriculum for this class and subject.' : 'Select class and subject to view curriculum.',
      }}
      failure={{ text: `Error: ${explain(list.trouble)}` }}
      onMark={mark}
      marking={marking}
    />
  );
}

const WORDS: Outcome = {
  done: ['Marked as completed', undefined, 'always'],
  refused: ['Failed to mark as completed'],
  as: 'line',
};

/** Marks a chapter and its items one after the other, until one fails. */
function useMarking(reload: () => Promise<unknown>) {
  const [marking, setMarking] = useState(false);
  const [send] = useSend(MARK_AS_COMPLETED, WORDS);

  // Nothing is sent unless the person confirms the question, which tells how many items will be
  // marked along.
  async function mark(node: TreeNode) {
    // The chapter comes first and its items follow. A chapter with two items gives three nodes, so
    // `items` is 2; for a single item it is 0, which selects the shorter question.
    const nodes = withItems(node);
    const items = nodes.length - 1;
    const question = items
      ? `Mark this chapter and ${items} child item(s) as completed? Child items will be automatically marked as completed.`
      : 'Mark this curriculum item as completed?';
    if (!(await confirm('Mark as completed', question, 'OK'))) return;

    setMarking(true);
    let failed = false;
    for (const { curriculumId } of nodes) {
      // Waiting for each answer keeps the order and lets a refusal stop the rest. `refresh:
      // 'none'` avoids loading after each mark, since one reload follows at the end.
      failed = !(await send({ curriculumId: curriculumId ?? '' }, { refresh: 'none' }));
      if (failed) break;
    }
    if (items && !failed) tell('Completed', `Parent chapter and ${items} child item(s) have been marked as completed.`);
    // This runs after a failure too, because the marks sent before it may have been accepted. An
    // error of the reload is ignored here, so that the next line is reached and the marks can be
    // pressed again. They stay disabled until the reload is over.
    await reload().catch(() => {});
    setMarking(false);
  }
  return { mark, marking };
}
