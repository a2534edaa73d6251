// The curriculum, how far each class has come in it, and the worksheets.
import { addDays, classes, instant, subjects, subjectsOf } from './data.mts';
import type { Answers, Context } from './kit.mts';
import { cut, fine, matches, refused } from './kit.mts';
import { taught } from './people.mts';

/** A chapter in a part of the curriculum, with its items. A star marks an item that has no lesson plan yet. */
type Chapter = readonly [part: string, name?: string, ...items: string[]];
/**
 * The fallback for subjects whose name has no entry in PLANS. The last row names a chapter but no
 * items, so planOf gives it a chapter with nothing below it.
 */
const GENERAL: readonly Chapter[] = [
  ['First term', 'Where we stand', 'What we know', 'What we want to know'],
  ['First term', 'The first theme', 'Reading', 'Talking about it', 'Writing it down'],
  ['Second term', 'The second theme', 'Reading', 'Talking about it', 'Writing it down'],
  ['Second term', 'Our own project'],
];
/**
 * Looked up by subject name. The rows of one part are merged by planOf, and a row's position in
 * the whole list becomes its number in the ids, so inserting a row renumbers all rows after it.
 * The empty list of the Local Curriculum is not nullish, so that subject gets no parts at all
 * instead of GENERAL.
 */
const PLANS: Record<string, readonly Chapter[]> = {
  Mathematics: [
    ['Arithmetic', 'Whole numbers', 'Place value', 'Divisibility', 'Prime factors'],
    ['Arithmetic', 'Fractions', 'Adding them', 'Multiplying them', 'From fractions to decimals, and all the way back'],
    ['Arithmetic', 'Profit and loss'],
    ['Algebra', 'Expressions', 'Terms', 'Factors'],
    ['Algebra', 'Equations', 'One unknown', 'Word problems*', 'Graphs'],
    ['Geometry', 'Triangles', 'Angles', 'Congruence', 'Pythagoras'],
    ['Geometry', 'Circles', 'Circumference', 'Area'],
    ['Project work'],
  ],
  'Science and Technology': [
    ['Physics', 'Force and motion', 'Speed', 'Acceleration', 'Simple machines'],
    ['Physics', 'Light', 'Reflection', 'Lenses'],
    ['Chemistry', 'Matter', 'Atoms', 'Elements and compounds'],
    ['Biology', 'Living things', 'Cells', 'Plants', 'Animals of the Himalaya'],
  ],
  'Local Curriculum': [],
};

/**
 * What planOf makes of a chapter or of an item below it. A chapter has a null `parentId`, an item
 * has the id of its chapter. `plans` is a bare number that `curriculum` turns into a list of
 * lesson plans.
 */
type Item = { curriculumId: string; name: string; parentId: string | null; plans: number };

/** The curriculum of a subject in a class. Each class has ids of its own, such as "class-8 subject-1 2.1". */
function planOf(classId: string, subjectId: string) {
  // Only the subject decides which plan is taken; the class id goes into the ids unchecked. An
  // unknown subject leads to an empty plan, not to an error.
  const subject = subjects.find((one) => one.subjectId === subjectId);
  const parts = new Map<string, { chapters: Item[]; items: Item[] }>();
  const plan = subject ? (PLANS[subject.subjectName] ?? GENERAL) : [];
  // `at` counts through all rows of the subject and does not start again with a new part. The
  // first Algebra chapter is the fourth row of Mathematics, so its id ends in 4 and its items in
  // 4.1 and 4.2.
  plan.forEach(([part, chapter, ...below], at) => {
    // Takes the lists of this part, or starts new ones. A Map keeps the place of a key that is set
    // again, so the parts come out in the order in which they first appear.
    const { chapters, items } = parts.get(part) ?? { chapters: [], items: [] };
    parts.set(part, { chapters, items });
    // This comes after the part has been put into the map, so a row with a part alone, such as
    // "Project work", still yields a header with two empty lists.
    if (!chapter) return;
    const curriculumId = `${classId} ${subjectId} ${at + 1}`;
    // Chapters have one, two or three lesson plans in turn: rows 1, 2 and 3 get 1, 2 and 3, and
    // row 4 gets 1 again.
    chapters.push({ curriculumId, name: chapter, parentId: null, plans: 1 + (at % 3) });
    for (const [place, name] of below.entries())
      items.push({
        curriculumId: `${curriculumId}.${place + 1}`,
        name: name.replace('*', ''),
        parentId: curriculumId,
        plans: name.endsWith('*') ? 0 : 1,
      });
  });
  return [...parts].map(([header, part]) => ({ headerId: `${classId} ${subjectId} ${header}`, header, ...part }));
}

/**
 * Topics for worksheet titles. A subject that is missing here uses its own name as its single
 * topic.
 */
const TOPICS: Record<string, string[]> = {
  Mathematics: ['Fractions', 'Equations', 'Triangles and everything that can be said about their angles and sides'],
  Nepali: ['Letters to a friend', 'Proverbs'],
  English: ['Tenses', 'My village', 'Questions'],
  'Science and Technology': ['Electric circuits', 'The water cycle'],
};

type Assignment = {
  assignmentId: string;
  classId: string;
  sectionIds: string[];
  subjectIds: string[];
  assignedBy: string;
  assignedAt: string;
};

/** 120 worksheets, so that their list has several pages. The first 70 are assigned to a class. */
const worksheetsOn = (today: string) =>
  Array.from({ length: 120 }, (_, at) => {
    // Nine worksheets in a row belong to one class, then the next class follows, and after the
    // last class the first one returns. For `at` = 20 the block is 2, so the third class is taken.
    const { classId, className } = classes[Math.floor(at / 9) % classes.length] as (typeof classes)[number];
    // The place within the block of nine picks the subject, 20 % 9 = 2 being the third. The cast
    // relies on each class having at least nine subjects; with fewer, `subject` would be undefined
    // and the next line would throw.
    const subject = subjectsOf(classId)[at % 9] as (typeof subjects)[number];
    // The topic changes with the block of nine, not with each worksheet, since a subject comes up
    // once per block. The number in brackets keeps titles apart when a topic returns.
    const topics = TOPICS[subject.subjectName] ?? [subject.subjectName];
    const title = `${topics[Math.floor(at / 9) % topics.length]} (${at + 1})`;
    const assignments: Assignment[] = [];
    // The first worksheet is assigned today, the second yesterday, and the 70th was assigned 69
    // days ago. Where `at` is a multiple of four, both sections get it, otherwise section A alone.
    if (at < 70)
      assignments.push({
        assignmentId: `assignment-${at + 1}`,
        classId,
        sectionIds: at % 4 ? ['section-A'] : ['section-A', 'section-B'],
        subjectIds: [subject.subjectId],
        assignedBy: 'principal-1',
        assignedAt: instant(addDays(today, -at), '09:00'),
      });
    // Every tenth worksheet, beginning with number 9, has a null subject, so a search by subject
    // leaves it out. Its assignment, if it has one, still carries the subject's id. The number of
    // files runs from none to three, and the first of them is the worksheet itself, the others are
    // answers.
    return {
      worksheetId: `worksheet-${at + 1}`,
      title,
      description: at % 3 ? 'Ten tasks with their answers on the last page.' : null,
      isPublic: at % 2 === 1,
      subject: at % 10 === 8 ? null : subject.subjectName,
      className,
      classId,
      // Some files have a stored path in place of a whole address, and two have neither.
      files: Array.from({ length: at % 4 }, (_, place) => ({
        fileId: `worksheet-${at + 1}-${place + 1}`,
        fileName: place ? `Answers ${at + 1}.pdf` : `Worksheet ${at + 1}.pdf`,
        fileUrl: at === 3 && place ? null : `${place ? '' : '/'}files/documents/worksheet-${at + 1}-${place + 1}.pdf`,
        fileType: 'pdf',
      })),
      assignments,
    };
  });

/**
 * What has been marked and assigned lives in the variables of this call. A second call would begin
 * with fresh worksheets and nothing marked.
 */
export function learning(): Answers {
  /** The ids of what teachers have marked as completed. The first chapter of each subject always counts as completed. */
  const marked = new Set<string>();
  // The space before the 1 makes the pattern look at the start of the last part of the id.
  // "class-8 subject-1 1" and "class-8 subject-1 1.3" fit, while those ending in " 11" or " 2.1"
  // do not.
  const isCompleted = (id: string) => marked.has(id) || / 1(\.\d+)?$/.test(id);
  // Rebuilds the plan on each call and adds the state of completion, so a newly marked item shows
  // at once. `plans` is taken out of the item and becomes as many lesson plans, each with an id
  // made from the item's.
  const curriculum = (classId: string, subjectId: string) => {
    const shown = ({ plans, ...item }: Item) => ({
      ...item,
      isCompleted: isCompleted(item.curriculumId),
      lessonPlan: Array.from({ length: plans }, (_, at) => ({ lessonPlanId: `${item.curriculumId} plan ${at + 1}` })),
    });
    return planOf(classId, subjectId).map(({ chapters, items, ...part }) => ({
      ...part,
      parentCurriculum: chapters.map(shown),
      childCurriculum: items.map(shown),
      lessonPlan: [],
    }));
  };

  // Filled by the first answer that needs worksheets, with the dates counted from that day. Later
  // calls get the same objects, which is what lets new assignments last; building the list anew
  // would lose them.
  let kept: ReturnType<typeof worksheetsOn> | undefined;
  const worksheets = ({ today }: Context) => {
    kept ??= worksheetsOn(today);
    return kept;
  };
  // Without a section, it is enough that the teacher has the subject in any section of the class.
  // A class that the teacher does not have at all gives false.
  const teaches = (context: Context, classId: string, subjectId: string, sectionId?: string) =>
    taught(context)
      .find((one) => one.classId === classId)
      ?.sections.some(
        (one) =>
          (!sectionId || one.sectionId === sectionId) && one.subjects.some((each) => each.subjectId === subjectId),
      ) ?? false;

  return {
    // Uses the first of the students whom the question is about. If there is none, the class id is
    // empty, and the plan of the subject is still found, as planOf looks up the subject alone.
    getSchoolCurriculumLessonPlan: ({ subjectId }, { about: [one] }) => curriculum(one?.classId ?? '', subjectId),
    getSchoolCurriculumLessonPlanForTeacher: ({ classId, subjectId }, context) =>
      teaches(context, classId, subjectId) ? curriculum(classId, subjectId) : [],
    // The class and the subject are read out of the id itself, which works because neither
    // contains a space. Chapters can be marked as well as items, and marking one does not mark the
    // other.
    marksCurriculumAsCompleted: ({ curriculumId }, context) => {
      const [classId = '', subjectId = ''] = curriculumId.split(' ');
      const item = planOf(classId, subjectId)
        .flatMap(({ chapters, items }) => [...chapters, ...items])
        .find((one) => one.curriculumId === curriculumId);
      if (!item || !teaches(context, classId, subjectId)) return refused('You do not teach this in that class.');
      // Applies to the items with a star in PLANS, such as "Word problems": planOf has removed the
      // star from the name and set `plans` to 0.
      if (!item.plans) return refused(`"${item.name}" has no lesson plan yet.`);
      marked.add(curriculumId);
      return fine();
    },

    listWorksheets: ({ input: { page, limit, search, classId, subject, assignedOnly } }, context) => {
      // A class fits if the worksheet was made for it or if one of its assignments goes to it. All
      // filters run before the page is cut, so `total` counts everything found.
      const found = worksheets(context)
        .filter((one) => !assignedOnly || one.assignments.length)
        .filter((one) => !classId || [one, ...one.assignments].some((each) => each.classId === classId))
        .filter((one) => !subject || one.subject === subject)
        .filter((one) => matches(search, one.title, one.description));
      // With 25 found and a limit of 10, page 2 has more because 20 < 25, and page 3 has not
      // because 30 is not below 25.
      return { items: cut(found, page, limit), total: found.length, page, limit, hasMore: page * limit < found.length };
    },
    assignWorksheetToClasses: ({ input: { worksheetId, ...target } }, context) => {
      const worksheet = worksheets(context).find((one) => one.worksheetId === worksheetId);
      if (!worksheet || !/^(Principal|Admin)$/.test(context.me?.role ?? ''))
        return refused('You can not give out this worksheet.');
      const assignedAt = context.now.toISOString();
      // Numbered by the assignments that exist already: a second one for worksheet-5 becomes
      // worksheet-5-2. Assignments are not removed anywhere in this module, so the number does not
      // come back.
      const assignmentId = `${worksheetId}-${worksheet.assignments.length + 1}`;
      // The target is spread first, so that the id, the person and the time set here win over
      // fields of the same name in the input. Putting it in front keeps the newest assignment
      // first.
      worksheet.assignments.unshift({ ...target, assignmentId, assignedBy: context.me?.id ?? '', assignedAt });
      return fine();
    },
    getAssignedWorksheets: ({ classId, sectionId, subjectId }, context) =>
      teaches(context, classId, subjectId, sectionId)
        ? worksheets(context).flatMap((one) => {
            // Gives a copy of the worksheet with just the assignments that fit this class, section
            // and subject. The stored worksheet must keep its full list for the other classes.
            const assignments = one.assignments.filter(
              (each) =>
                each.classId === classId && each.sectionIds.includes(sectionId) && each.subjectIds.includes(subjectId),
            );
            return assignments.length ? [{ ...one, assignments }] : [];
          })
        : [],
  };
}
