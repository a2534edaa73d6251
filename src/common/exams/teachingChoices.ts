// The classes, sections and subjects that a teacher teaches, as choices. Where an examination is chosen first, it narrows them.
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
 * Which subjects can be chosen:
 * - "exam": the examination's subjects that the teacher teaches in any section of the class
 * - "section": the chosen section's subjects that the examination has
 * - "tree": the chosen section's subjects, without any examination
 */
type ChoiceMode = 'exam' | 'section' | 'tree';
export type ChoiceLevel = 'exam' | 'class' | 'section' | 'subject';
type Selection = Partial<Record<ChoiceLevel, string>>;

const option = (label: string | null | undefined, value: string | null | undefined) => ({ label, value: value ?? '' });

/** The subjects that are taught in one class, or in all classes, each once. */
export function subjectsTaught(tree: readonly AssignedClass[], classId = '') {
  const names = new Map<string, string | null>();
  for (const room of tree)
    if (!classId || room.classId === classId)
      for (const section of room.sections ?? [])
        for (const one of section.subjects ?? []) names.set(one.subjectId ?? '', one.subjectName);
  return [...names].map(([value, label]) => option(label, value));
}

/** The classes, sections and subjects that can be chosen. Until the lists of a chosen examination are loaded, there are none. */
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

/** One level of the choices, as `useCascade` and `DropdownSelector` take it. */
export type Choice = {
  items: readonly DropdownOption[];
  isLoading: boolean;
  isDisabled: boolean;
  hint?: string;
  error?: string;
  onRetry?: () => unknown;
};
/** The name of a chosen value; an empty text when the choices don't contain it. */
export const labelOf = ({ items }: Choice, value: string) => items.find((one) => one.value === value)?.label ?? '';

const isAnyLoading = (...asked: Asked[]) => asked.some(({ data, loading }) => loading && !data);

/**
 * The choices of all levels, for a selection made with `useCascade`. The teacher's classes always come from the server, never from the
 * cache. Without an academic year they are not loaded, unless `yearless` is set.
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

  const examList = exams.data?.findExamsByYear.exams ?? [];
  const classes = tree.data?.getTeacherAssignedClasses.classes ?? [];
  const items = teachingChoices(
    mode,
    classes,
    selection,
    examClasses.data?.getAssignedClasses.classes ?? [],
    examSubjects.data?.getAssignedSubjects.subjects ?? [],
  );
  /** The choice of one level. `isReady` says that all levels before it are chosen. In the mode "exam", a hint names the missing level. */
  function choice(
    items: readonly DropdownOption[],
    asked: Asked[],
    isReady: boolean,
    hints: { early: string; none?: string },
  ): Choice {
    const isLoading = isAnyLoading(...asked);
    let hint: string | undefined;
    if (mode === 'exam') {
      if (!isReady) hint = hints.early;
      else if (!items.length && !isLoading) hint = hints.none;
    }
    const { text: error, onRetry } = failureOf(...asked) ?? {};
    return { items, isLoading, isDisabled: !isReady || !items.length, hint, error, onRetry };
  }
  const byExam = mode !== 'tree';
  return {
    exam: choice(
      examList.map((one) => option(one.examName, one.examId)),
      // The examinations are loaded after the academic year. So this field also shows when the year is loading or has failed.
      [year, exams],
      Boolean(academicYearId) || year.loading,
      { early: 'Please select year first' },
    ),
    class: choice(items.class, byExam ? [tree, examClasses] : [year, tree], !byExam || Boolean(examId), {
      early: 'Please select exam first',
      none: 'No assigned classes found',
    }),
    section: choice(items.section, [], Boolean(classId), {
      early: 'Please select class first',
      none: 'No assigned sections found',
    }),
    subject: choice(items.subject, [examSubjects], Boolean(sectionId), {
      early: 'Please select section first',
      none: 'No assigned subjects found',
    }),
    exams: examList,
    /** The server's answer with the teacher's classes. */
    tree,
    classes,
  };
}
