// What a teacher can pick: the classes, sections and subjects that are theirs, narrowed by an examination where one comes first.
import { graphql, type ResultOf } from '@/api/graphql';
import { GET_ASSIGNED_CLASSES, GET_ASSIGNED_SUBJECTS, GET_EXAMS_BY_YEAR } from '@/api/teacher';
import { useCurrentAcademicYear } from '@/core/years';
import { type Asked, failureOf, useAsk } from '@/data/ask';
import type { DropdownOption } from '@/ui/Select';

export const GET_TEACHER_ASSIGNED_CLASSES_QUERY = graphql(`
  query GetTeacherAssignedClasses($input: GetTeacherAssignedClassesInput!) {
    getTeacherAssignedClasses(input: $input) {
      success message
      classes {
        classId className orderNumber
        sections { sectionId sectionName subjects { subjectId subjectName orderNumber } }
      }
    }
  }
`);

type Given<Data> = NonNullable<Data>;
export type AssignedClass = Given<
  Given<ResultOf<typeof GET_TEACHER_ASSIGNED_CLASSES_QUERY>['getTeacherAssignedClasses']>['classes']
>[number];
type ExamClass = Given<Given<ResultOf<typeof GET_ASSIGNED_CLASSES>['getAssignedClasses']>['classes']>[number];
type ExamSubject = Given<Given<ResultOf<typeof GET_ASSIGNED_SUBJECTS>['getAssignedSubjects']>['subjects']>[number];

/**
 * How the subjects are found. With "exam" they are those of the examination that the teacher has in any section of the class, with
 * "section" those of the chosen section that the examination has, and with "tree" no examination is asked.
 */
type ChoiceMode = 'exam' | 'section' | 'tree';
export type ChoiceLevel = 'exam' | 'class' | 'section' | 'subject';
type Selection = Partial<Record<ChoiceLevel, string>>;

const option = (label: string | null | undefined, value: string | null | undefined) => ({ label, value: value ?? '' });

/** Each subject of one class or of all, once. */
export function subjectsTaught(tree: readonly AssignedClass[], classId = '') {
  const names = new Map<string, string | null>();
  for (const room of tree)
    if (!classId || room.classId === classId)
      for (const section of room.sections ?? [])
        for (const one of section.subjects ?? []) names.set(one.subjectId ?? '', one.subjectName);
  return [...names].map(([value, label]) => option(label, value));
}

/** The choices of a selection. A list of the examination that has not arrived leaves nothing to choose. */
export function teachingChoices(
  mode: ChoiceMode,
  tree: readonly AssignedClass[],
  selection: Selection,
  examClasses: readonly ExamClass[] = [],
  examSubjects: readonly ExamSubject[] = [],
) {
  const narrowed = mode !== 'tree' && Boolean(selection.exam);
  const classes = narrowed ? tree.filter((one) => examClasses.some((each) => each.classId === one.classId)) : tree;
  const room = selection.class ? tree.find((one) => one.classId === selection.class) : undefined;
  const sections = room?.sections ?? [];
  const section = sections.find((one) => one.sectionId === selection.section);

  const mine = mode === 'exam' ? subjectsTaught(room ? [room] : []) : (section?.subjects ?? []).map(subjectOption);
  const isMine = (one: ExamSubject) => mine.some((each) => each.value === one.subjectId);
  const inExam = (one: DropdownOption) => examSubjects.some((each) => each.subjectId === one.value);
  return {
    class: classes.map((one) => option(one.className, one.classId)),
    section: sections.map((one) => option(one.sectionName, one.sectionId)),
    subject: !narrowed
      ? mine
      : mode === 'exam'
        ? examSubjects.filter(isMine).map((one) => option(one.displayName || one.subjectName, one.subjectId))
        : mine.filter(inExam),
  };
}
const subjectOption = (one: { subjectId: string | null; subjectName: string | null }) =>
  option(one.subjectName, one.subjectId);

/** What `useCascade` and `DropdownSelector` want to know of a level. */
export type Choice = {
  items: readonly DropdownOption[];
  isLoading: boolean;
  isDisabled: boolean;
  hint?: string;
  error?: string;
  onRetry?: () => unknown;
};
/** What a choice is called; nothing while it is not among those there are. */
export const labelOf = ({ items }: Choice, value: string) => items.find((one) => one.value === value)?.label ?? '';

const waits = (...asked: Asked[]) => asked.some(({ data, loading }) => loading && !data);

/**
 * The choices in all levels, for a selection made with `useCascade`. The teacher's classes come from the server each time; without an
 * academic year they are asked for only where `yearless` is set.
 */
export function useTeachingChoices(mode: ChoiceMode, selection: Selection, { yearless = false } = {}) {
  const { academicYearId, ...year } = useCurrentAcademicYear();
  const { exam: examId = '', class: classId = '', section: sectionId = '' } = selection;
  const whole = true;
  const exams = useAsk({
    query: GET_EXAMS_BY_YEAR,
    variables: { year: academicYearId },
    skip: mode === 'tree' || !academicYearId,
    whole,
  });
  const tree = useAsk({
    query: GET_TEACHER_ASSIGNED_CLASSES_QUERY,
    variables: { input: academicYearId ? { academicYearId } : {} },
    skip: !academicYearId && (!yearless || year.loading),
    fetchPolicy: 'no-cache',
    whole,
  });
  const examClasses = useAsk({ query: GET_ASSIGNED_CLASSES, variables: { examId }, skip: !examId, whole });
  const examSubjects = useAsk({
    query: GET_ASSIGNED_SUBJECTS,
    variables: { examId, classId },
    skip: !examId || !classId,
    whole,
  });

  const examList = exams.data?.findExamsByYear?.exams ?? [];
  const classes = tree.data?.getTeacherAssignedClasses?.classes ?? [];
  const items = teachingChoices(
    mode,
    classes,
    selection,
    examClasses.data?.getAssignedClasses?.classes ?? [],
    examSubjects.data?.getAssignedSubjects?.subjects ?? [],
  );
  /** `isReady`: what comes before has been chosen. Where subjects are the examination's own, the field says what it waits for. */
  function choice(
    items: readonly DropdownOption[],
    asked: Asked[],
    isReady: boolean,
    [first, none]: readonly [first: string, none?: string],
  ): Choice {
    const isLoading = waits(...asked);
    const isDisabled = !isReady || !items.length;
    const hint = isReady ? (isDisabled && !isLoading ? none : undefined) : first;
    const { text: error, onRetry } = failureOf(...asked) ?? {};
    return { items, isLoading, isDisabled, hint: mode === 'exam' ? hint : undefined, error, onRetry };
  }
  const byExam = mode !== 'tree';
  return {
    exam: choice(
      examList.map((one) => option(one.examName, one.examId)),
      // Nothing is asked without a year, so what happened to it stands for the first list.
      [year, exams],
      Boolean(academicYearId) || year.loading,
      ['Please select year first'],
    ),
    class: choice(items.class, byExam ? [tree, examClasses] : [year, tree], !byExam || Boolean(examId), [
      'Please select exam first',
      'No assigned classes found',
    ]),
    section: choice(items.section, [], Boolean(classId), ['Please select class first', 'No assigned sections found']),
    subject: choice(items.subject, [examSubjects], Boolean(sectionId), [
      'Please select section first',
      'No assigned subjects found',
    ]),
    exams: examList,
    /** The answer behind the classes, and what is in it. */
    tree,
    classes,
  };
}
