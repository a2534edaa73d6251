import { GET_CLASSROOMS_QUERY, GET_TEACHER_CLASSROOM_QUERY } from '@/api/teacher';
import { useSections } from '@/common/classes/rooms';
import { useAsk } from '@/data/ask';
import { choicesOf } from '@/data/choices';

/** The classes whose students somebody may photograph: a teacher's own, or all. Without a choice it is the first. */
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
  // They come with the classes, which say why they are missing.
  return { classes, classId, sections: isTeacher ? { ...ofTeacher, error: undefined } : ofSchool };
}
