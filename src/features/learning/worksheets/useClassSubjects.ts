import { GET_CLASS_LIST, GET_SUBJECTS_QUERY } from '@/api/principal';
import { useAsk } from '@/data/ask';
import { choicesOf } from '@/data/choices';

/** The classes of the school, and the subjects that each of them has. */
export function useClassSubjects() {
  const rooms = useAsk({ query: GET_CLASS_LIST, whole: true });
  const classes = choicesOf(rooms, (data) => data.classrooms.map((one) => [one.className, one.classId]));
  const subjects = choicesOf(useAsk({ query: GET_SUBJECTS_QUERY, whole: true }), (data) =>
    data.subjects.map((one) => [one.subjectName, one.subjectId]),
  );
  return {
    classes,
    className: (id: string | null) =>
      classes.items.find(({ value }) => value === id)?.label ?? (classes.isLoading ? '…' : (id ?? '')),
    /** The subjects of a class, or all subjects if the class names none. */
    subjectsIn(classId: string) {
      const own = rooms.data?.classrooms.find((one) => one.classId === classId)?.subjectIds;
      return own?.length ? { ...subjects, items: subjects.items.filter(({ value }) => own.includes(value)) } : subjects;
    },
  };
}
export type ClassSubjects = ReturnType<typeof useClassSubjects>;
