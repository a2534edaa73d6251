// The classes with their sections and subjects, as the filters and the form of set work choose among them.
import { GET_SUBJECTS_QUERY } from '@/api/principal';
import { GET_CLASSROOMS_QUERY, GET_SECTIONS_QUERY, GET_TEACHER_CLASSROOM_QUERY } from '@/api/teacher';
import { useAsk } from '@/data/ask';
import { listState } from '@/data/choices';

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
/** What is missing isn't known yet. */
type Room = Choice & { sections?: Section[]; subjects?: Choice[] };

const classOf = (one: { classId: string | null; className: string | null }) => ({
  value: one.classId ?? '',
  label: one.className,
});
const sectionOf = (one: { sectionId: string | null; sectionName: string | null }) => ({
  value: one.sectionId ?? '',
  label: one.sectionName,
});
const subjectOf = (one: { subjectId: string | null; subjectName: string | null }) => ({
  value: one.subjectId ?? '',
  label: one.subjectName,
});

type Source = {
  rooms: Room[] | undefined;
  /** Offered for a class that isn't among them. */
  all: Pick<Room, 'sections' | 'subjects'>;
  asked: Record<Level, ReturnType<typeof listState>>;
};

/** All classes of the school. Sections and subjects are lists of their own, which the classes name by their ids. */
function useSchool(skip: boolean): Source {
  const classes = useAsk({ query: GET_CLASSROOMS_QUERY, skip });
  const sections = useAsk({ query: GET_SECTIONS_QUERY, skip });
  const subjects = useAsk({ query: GET_SUBJECTS_QUERY, skip });
  const all = {
    sections: sections.data?.sections.map(sectionOf),
    subjects: subjects.data?.subjects.map(subjectOf),
  };
  return {
    rooms: classes.data?.classrooms.map((one) => ({
      ...classOf(one),
      sections: all.sections?.filter(({ value }) => one.sectionIds?.includes(value)),
      subjects: all.subjects?.filter(({ value }) => one.subjectIds?.includes(value)),
    })),
    all,
    asked: { classId: listState(classes), sectionIds: listState(sections), subjectId: listState(subjects) },
  };
}

/** The classes in which the signed-in person teaches. A section can have subjects of its own. */
function useTaught(skip: boolean): Source {
  const taught = useAsk({ query: GET_TEACHER_CLASSROOM_QUERY, skip });
  const state = listState(taught);
  return {
    rooms: taught.data?.getTeacherClassSubjects.data?.map((one) => ({
      ...classOf(one),
      sections: one.sections?.map((each) => ({ ...sectionOf(each), subjects: each.subjects?.map(subjectOf) })),
      subjects: one.subjects?.map(subjectOf),
    })),
    all: {},
    asked: { classId: state, sectionIds: state, subjectId: state },
  };
}

const namesOf = (choices: Choice[]) => new Map(choices.map(({ value, label }) => [value, label]));
const sectionsIn = ({ sections = [] }: Pick<Room, 'sections'>) => sections;
const subjectsIn = ({ sections = [], subjects = [] }: Pick<Room, 'sections' | 'subjects'>) => [
  ...subjects,
  ...sections.flatMap((section) => section.subjects ?? []),
];

export function useClassChoices(own: boolean) {
  const school = useSchool(own);
  const taught = useTaught(!own);
  const { rooms = [], all, asked } = own ? taught : school;
  const names = {
    classId: namesOf(rooms),
    sectionIds: namesOf([all, ...rooms].flatMap(sectionsIn)),
    subjectId: namesOf([all, ...rooms].flatMap(subjectsIn)),
  };

  const roomOf = ({ classId }: Chosen) => rooms.find(({ value }) => value === classId);
  /** What there is to choose below the choices above; nothing while that isn't known. */
  function choices(level: Level, chosen: Chosen): Choice[] | undefined {
    if (level === 'classId') return rooms;
    const { sections, subjects } = roomOf(chosen) ?? all;
    if (level === 'sectionIds') return sections;
    const [first] = idsIn(chosen.sectionIds);
    const own = sections?.find(({ value }) => value === first)?.subjects;
    return own?.length ? own : subjects;
  }
  return {
    /** What a field of that level shows. Those below the class wait for it. */
    field(level: Level, chosen: Chosen) {
      const { isLoading, error, onRetry } = asked[level];
      // Said once, where it begins.
      const noClasses = level !== 'classId' && !!asked.classId.error;
      const isDisabled = level !== 'classId' && (noClasses || !chosen.classId);
      return {
        items: choices(level, chosen) ?? [],
        isDisabled,
        isLoading: isLoading && !isDisabled,
        error: noClasses ? undefined : error,
        onRetry,
      };
    },
    /** Whether a choice is one of its class. In a class that isn't known nothing is foreign. */
    fits(level: Level, chosen: Chosen) {
      const there = roomOf(chosen) && choices(level, chosen);
      return !there || idsIn(chosen[level]).some((id) => there.some(({ value }) => value === id));
    },
    /** Names with commas between them; an id stands for itself while it has none. */
    name: (level: Level, ids: readonly string[]) =>
      asked[level].isLoading ? '…' : ids.map((id) => names[level].get(id) || id).join(', '),
    /** The person teaches nowhere. */
    none: own && !rooms.length && !asked.classId.isLoading && !asked.classId.error,
    refetch: asked.classId.onRetry,
  };
}
export type ClassChoices = ReturnType<typeof useClassChoices>;
