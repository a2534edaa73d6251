// The classes, sections and subjects that teachers can choose, in the filters and in the form for homework and assignments.
import { GET_SUBJECTS_QUERY } from '@/api/principal';
import { GET_CLASSROOMS_QUERY, GET_SECTIONS_QUERY, GET_TEACHER_CLASSROOM_QUERY } from '@/api/teacher';
import { useAsk } from '@/data/ask';
import { listState } from '@/data/choices';

/** A class, its sections and a subject. Each choice narrows the next one. Several sections are one text, such as "s1,s2". */
export const LEVELS = ['classId', 'sectionIds', 'subjectId'] as const;
export type Level = (typeof LEVELS)[number];
export type Chosen = Record<Level, string>;
export const levelNames = { classId: 'Class', sectionIds: 'Section', subjectId: 'Subject' };

/** The ids in a list, or in a text such as "s1, s2", which some servers send instead. */
export const idsIn = (ids: readonly string[] | string | null | undefined) =>
  String(ids ?? '')
    .split(',')
    .map((id) => id.trim())
    .filter(Boolean);

type Choice = { value: string; label: string | null };
type Section = Choice & { subjects?: Choice[] };
/** A class. `sections` and `subjects` are undefined while they are loading. */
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
  /** The sections and subjects to offer for a class that is not among `rooms`. */
  all: Pick<Room, 'sections' | 'subjects'>;
  asked: Record<Level, ReturnType<typeof listState>>;
};

/** All classes of the school. Sections and subjects come as separate lists, and each class holds the ids of its own. */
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
  /** All classes, the sections of the chosen class, or the subjects of the chosen section or class. Undefined while they are loading. */
  function choices(level: Level, chosen: Chosen): Choice[] | undefined {
    if (level === 'classId') return rooms;
    const { sections, subjects } = roomOf(chosen) ?? all;
    if (level === 'sectionIds') return sections;
    const [first] = idsIn(chosen.sectionIds);
    const ofSection = sections?.find(({ value }) => value === first)?.subjects;
    return ofSection?.length ? ofSection : subjects;
  }
  return {
    /** The props of the field for a level. Sections and subjects are disabled until a class is chosen. */
    field(level: Level, chosen: Chosen) {
      const { isLoading, error, onRetry } = asked[level];
      // If the classes could not be loaded, only the field for the class says so.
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
    /** Whether a chosen section or subject belongs to the chosen class. Also true if that is unknown, as while the classes are loading. */
    fits(level: Level, chosen: Chosen) {
      const there = roomOf(chosen) && choices(level, chosen);
      return !there || idsIn(chosen[level]).some((id) => there.some(({ value }) => value === id));
    },
    /** The names that belong to some ids, such as "A, B". Where a name is missing, the id is shown. */
    name: (level: Level, ids: readonly string[]) =>
      asked[level].isLoading ? '…' : ids.map((id) => names[level].get(id) || id).join(', '),
    /** True if the signed-in person teaches in no class. */
    none: own && !rooms.length && !asked.classId.isLoading && !asked.classId.error,
    refetch: asked.classId.onRetry,
  };
}
export type ClassChoices = ReturnType<typeof useClassChoices>;
