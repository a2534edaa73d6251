import { GET_CLASSROOMS_QUERY, GET_TEACHER_CLASSROOM_QUERY } from '@/api/teacher';
import { useSections } from '@/common/classes/rooms';
import { useAsk } from '@/data/ask';
import { choicesOf } from '@/data/choices';

/** The classes whose students may be photographed: a teacher's own classes, or all. At first the first class is chosen. */
export function useRooms(isTeacher: boolean, chosen: string) {
  const taught = useAsk({ query: GET_TEACHER_CLASSROOM_QUERY, skip: !isTeacher });
  const school = useAsk({ query: GET_CLASSROOMS_QUERY, skip: isTeacher });
  const classes = isTeacher
    ? choicesOf(taught, (data) => data.getTeacherClassSubjects.data?.map((one) => [one.className, one.classId]))
    : choicesOf(school, (data) => data.classrooms.map((one) => [one.className, one.classId]));
  const classId = chosen || classes.items[0]?.value || '';
  const ofSchool = useSections(isTeacher ? '' : classId);
  const ofTeacher = choicesOf(taught, (data) =>
    data.getTeacherClassSubjects.data
      ?.find((one) => one.classId === classId)
      ?.sections?.map((one) => [one.sectionName, one.sectionId]),
  );
  // A teacher's sections come with the classes, so their failure is shown there already.
  return { classes, classId, sections: isTeacher ? { ...ofTeacher, error: undefined } : ofSchool };
}
