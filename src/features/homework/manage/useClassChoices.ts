// The classes with their sections and subjects, as the filters and the form of set work choose among them.
import { GET_SUBJECTS_QUERY } from '@/api/principal';
import { GET_CLASSROOMS_QUERY, GET_SECTIONS_QUERY, GET_TEACHER_CLASSROOM_QUERY } from '@/api/teacher';
import { type Asked, explain, useAsk } from '@/ui/data';

/** Each narrows the next. Several sections are one text, with commas between their ids. */
export const LEVELS = ['classId', 'sectionIds', 'subjectId'] as const;
export type Level = (typeof LEVELS)[number];
export type Chosen = Record<Level, string>;
export const levelNames = { classId: 'Class', sectionIds: 'Section', subjectId: 'Subject' };

/** The ids of a list, or of a text that some servers send in its place. */
export const idsIn = (ids: readonly string[] | string | null | undefined) =>
  String(ids ?? '')
    .split(',')
    .map((id) => id.trim())
    .filter(Boolean);

type Choice = { value: string; label: string | null };
type Section = Choice & { subjects?: Choice[] };
type Room = Choice & { sections?: Section[]; subjects?: Choice[] };

type SectionRow = { sectionId: string | null; sectionName: string | null };
type SubjectRow = { subjectId: string | null; subjectName: string | null };
const section = (one: SectionRow) => ({ value: one.sectionId ?? '', label: one.sectionName });
const subject = (one: SubjectRow) => ({ value: one.subjectId ?? '', label: one.subjectName });

const stateOf = ({ data, loading, failed, error, refetch }: Asked) => ({
  isLoading: loading && !data,
  error: failed ? explain(error) : undefined,
  onRetry: refetch,
});

/** All classes of the school, or only those in which the signed-in person teaches. */
export function useClassChoices(own: boolean) {
  const taught = useAsk({ query: GET_TEACHER_CLASSROOM_QUERY, skip: !own });
  const classes = useAsk({ query: GET_CLASSROOMS_QUERY, skip: own });
  const sections = useAsk({ query: GET_SECTIONS_QUERY, skip: own });
  const subjects = useAsk({ query: GET_SUBJECTS_QUERY, skip: own });

  const everySection: Section[] | undefined = sections.data?.sections?.map(section);
  const everySubject = subjects.data?.subjects?.map(subject);
  const ownRooms = taught.data?.getTeacherClassSubjects?.data?.map((one) => ({
    value: one.classId ?? '',
    label: one.className,
    sections: (one.sections ?? []).map((each) => ({ ...section(each), subjects: each.subjects?.map(subject) })),
    subjects: one.subjects?.map(subject),
  }));
  const schoolRooms = classes.data?.classrooms?.map((one) => ({
    value: one.classId ?? '',
    label: one.className,
    sections: everySection?.filter(({ value }) => one.sectionIds?.includes(value)),
    subjects: everySubject?.filter(({ value }) => one.subjectIds?.includes(value)),
  }));
  const rooms: Room[] = (own ? ownRooms : schoolRooms) ?? [];

  const subjectsOf = (room: Room) => [
    ...(room.subjects ?? []),
    ...(room.sections ?? []).flatMap((one) => one.subjects ?? []),
  ];
  const named = (choices: Choice[]) => new Map(choices.map(({ value, label }) => [value, label]));
  const names = {
    classId: named(rooms),
    sectionIds: named(everySection ?? rooms.flatMap((room) => room.sections ?? [])),
    subjectId: named(everySubject ?? rooms.flatMap(subjectsOf)),
  };

  const roomOf = ({ classId }: Chosen) => rooms.find(({ value }) => value === classId);
  /** What there is to choose below the choices above. Nothing while that isn't known. */
  function choices(level: Level, chosen: Chosen) {
    if (level === 'classId') return rooms;
    const room = roomOf(chosen);
    if (level === 'sectionIds') return room ? room.sections : everySection;
    const [first] = idsIn(chosen.sectionIds);
    const narrower = room?.sections?.find(({ value }) => value === first)?.subjects;
    return narrower?.length ? narrower : room ? room.subjects : everySubject;
  }
  const asked = {
    classId: stateOf(own ? taught : classes),
    sectionIds: stateOf(own ? taught : sections),
    subjectId: stateOf(own ? taught : subjects),
  };
  return {
    /** What a field of that level shows. Those below the class wait for it. */
    field(level: Level, chosen: Chosen) {
      const noClasses = level !== 'classId' && !!asked.classId.error;
      const isDisabled = noClasses || (level !== 'classId' && !chosen.classId);
      const { isLoading, error, onRetry } = asked[level];
      return {
        items: (choices(level, chosen) ?? []) as readonly Choice[],
        isDisabled,
        isLoading: isLoading && !isDisabled,
        // Said once.
        error: noClasses ? undefined : error,
        onRetry,
      };
    },
    /** Whether a choice is one of its class. Of a class that isn't known nothing is foreign. */
    fits(level: Level, chosen: Chosen) {
      const there = roomOf(chosen) && choices(level, chosen);
      return !there || idsIn(chosen[level]).some((id) => there.some(({ value }) => value === id));
    },
    /** Names with commas between them; an id stands for itself while it has none. */
    name: (level: Level, ids: readonly string[]) =>
      asked[level].isLoading ? '…' : ids.map((id) => names[level].get(id) || id).join(', '),
    /** The person teaches nowhere. */
    none: taught.data !== undefined && !rooms.length,
    refetch: taught.refetch,
  };
}
export type ClassChoices = ReturnType<typeof useClassChoices>;
