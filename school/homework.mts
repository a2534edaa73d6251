// Homework and assignments, in one list. Teachers set the work, the students of its sections and their parents read it, and all of them
// see what a student hands in.
import { randomUUID } from 'node:crypto';
import type { Student } from './data.mts';
import { addDays, dayKey, instant, subjects } from './data.mts';
import type { Answers, Context } from './kit.mts';
import { cut, fine, refused } from './kit.mts';

/**
 * The kind decides which other parts of a work are used: it begins the id, as in "daily-4", it
 * picks the name of the id field through `ids`, and it separates the three sorts of work that lie
 * in one stored list.
 */
type Kind = 'daily' | 'vacation' | 'assignment';
type File = { fileId: string; fileName: string; fileUrl: string; filePath: string };
type Submission = {
  submissionId: string;
  studentId: string;
  submissionDate: string;
  /**
   * Null means that nobody has given a mark yet. That is not the same as 0, which is a real mark:
   * the work "Ten new words" begins with one.
   */
  marks: number | null;
  remarks: string | null;
  status: string;
  files: File[];
};
/** Assignments and daily homework have a due date, vacation homework has a first and a last day. */
type Work = {
  kind: Kind;
  id: string;
  /**
   * The id of the person who set the work. `set` and `own` compare it with the signed-in person,
   * so it decides who gets the work in a list of their own, and who can change or remove it.
   */
  setBy: string;
  classId: string;
  /**
   * A student must match both the class and one of these sections. An empty list therefore reaches
   * no student.
   */
  sectionIds: string[];
  subjectId: string;
  title: string;
  description: string;
  instructions: string;
  dueDate: string | null;
  startDate: string | null;
  endDate: string | null;
  vacationType: string | null;
  points: number | null;
  createdAt: string;
  updatedAt: string;
  files: File[];
  submissions: Submission[];
};
type Sent = { fileName: string; fileUrl: string };

/**
 * The text after the last slash, or the whole text when it has no slash.
 */
const lastPart = (path: string) => path.split('/').at(-1) ?? '';
/** The files of a task have whole addresses, but what a student hands in has only its stored path: the app must read both. */
const attached = ({ fileName, fileUrl }: Sent): File => {
  // Cuts off the scheme, the host and the slash after it, so a whole address and a bare
  // "files/documents/a.pdf" end as the same path.
  const filePath = fileUrl.replace(/^https?:\/\/[^/]+\//, '');
  // The id is built from the path, so the same stored file has the same id wherever it is
  // attached.
  return { fileId: `file-${filePath}`, fileName, fileUrl: `/${filePath}`, filePath };
};
/**
 * `fileUrl` comes after the spread, since it must replace the "/files/…" form that `attached` has
 * just made with the bare path.
 */
const handedIn = (path: string): File => ({ ...attached({ fileName: lastPart(path), fileUrl: path }), fileUrl: path });
/**
 * Only the path is encoded: "Sheet 3.pdf" keeps its name but is found at
 * "files/documents/Sheet%203.pdf".
 */
const sheet = (name: string): Sent => ({ fileName: name, fileUrl: `files/documents/${encodeURIComponent(name)}` });

/** The work that the school begins with. `due` counts the days until it is due, and `me` is the student who can sign in. */
const seeds = (today: string): Work[] => {
  // Negative days lie in the past: -1 is yesterday.
  const at = (days: number, time: string) => instant(addDays(today, days), time);
  // Fills in a whole work from its number and due day, and `more` comes last so that it can
  // replace any default. The work is created two days before today or before its due day,
  // whichever is earlier: due 4 gives min(4, 0) - 2 = -2, and due -5 gives -7. Numbers divisible
  // by 3 get a sheet, and those divisible by 4 get 0 points.
  const work = (kind: Kind, number: number, due: number, more: Partial<Work>): Work => ({
    kind,
    id: `${kind}-${number}`,
    setBy: 'teacher-1',
    classId: 'class-8',
    sectionIds: ['section-A'],
    subjectId: 'subject-1',
    title: '',
    description: 'Write down every step. Clean pages, please.',
    instructions: 'One PDF for each part.',
    // Assignments are due on a day without a time, which is stored as the beginning of that day.
    dueDate: kind === 'vacation' ? null : at(due, kind === 'assignment' ? '00:00' : number % 2 ? '10:15' : '16:30'),
    startDate: kind === 'vacation' ? addDays(today, due - 10) : null,
    endDate: kind === 'vacation' ? addDays(today, due) : null,
    vacationType: kind === 'vacation' ? (['summer', 'winter', 'other'][number % 3] ?? null) : null,
    points: number % 4 ? 10 : 0,
    createdAt: at(Math.min(due, 0) - 2, '15:00'),
    updatedAt: at(Math.min(due, 0) - 2, '15:00'),
    files: number % 3 ? [] : [attached(sheet(`Sheet ${number}.pdf`))],
    submissions: [],
    ...more,
  });
  let count = 0;
  // The id raises `count` before `files` reads it, so submission-1 holds answer-1.pdf. Moving
  // `files` above the id would shift the two against each other.
  const from = (studentId: string, days: number, status: string, marks: number | null, remarks = ''): Submission => ({
    submissionId: `submission-${++count}`,
    studentId,
    submissionDate: at(days, '18:00'),
    marks,
    remarks,
    status,
    files: [handedIn(`files/documents/answer-${count}.pdf`)],
  });
  const me = 'student-8-a-1';
  // No answer sorts the works later, so the order written here is the order in which the lists
  // show them.
  return [
    ...Array.from({ length: 25 }, (_, place) => {
      const number = place + 1;
      // Three works fall on each day, going back in time: places 0 to 2 are due tomorrow, 3 to 5
      // today, and place 24 gives 1 - 8 = -7, a week ago.
      const due = 1 - Math.floor(place / 3);
      // The title counts five exercises to a chapter: place 7 gives "Exercise 5.3". Every fifth
      // work goes to class-7, so a student of class-8 must not see it.
      return work('daily', number, due, {
        title: `Exercise ${4 + Math.floor(place / 5)}.${1 + (place % 5)}`,
        classId: place % 5 === 4 ? 'class-7' : 'class-8',
        sectionIds: number === 4 ? ['section-A', 'section-B'] : ['section-A'],
        submissions: number === 6 ? [from(me, -2, 'submitted', 8, 'Well done.'), from(me, -1, 'submitted', null)] : [],
      });
    }),
    work('daily', 26, 0, { setBy: 'teacher-2', subjectId: 'subject-2', title: 'Essay: my village' }),
    work('daily', 27, 0, {
      setBy: 'teacher-3',
      subjectId: 'subject-3',
      title: 'Ten new words',
      submissions: [from(me, -1, 'returned', 0, 'These are the words of last week.')],
    }),
    work('daily', 28, 0, { setBy: 'teacher-4', classId: 'class-10', subjectId: 'subject-4', title: 'The water cycle' }),
    ...Array.from({ length: 12 }, (_, place) =>
      work('vacation', place + 1, place - 3, {
        title: ['Read two books', 'Interview your grandparents', 'Fifty sums'][place % 3],
        submissions:
          place % 5 === 1
            ? [from(me, -1, 'submitted', 7, 'Tell me more about them.'), from('student-8-a-2', -1, 'submitted', null)]
            : [],
      }),
    ),
    work('assignment', 1, 4, { title: 'Model of a volcano' }),
    work('assignment', 2, 0, { title: 'Family tree' }),
    work('assignment', 3, -2, { title: 'Weather diary' }),
    work('assignment', 5, 3, {
      title: 'Map of our ward',
      submissions: [from(me, -1, 'returned', null, 'The legend is missing.')],
    }),
    work('assignment', 6, -5, { title: 'Shadows at noon', submissions: [from(me, -6, 'submitted', 9, 'Very neat.')] }),
    ...Array.from({ length: 8 }, (_, place) =>
      work('assignment', 7 + place, -7 * (place + 1), { classId: 'class-7', title: `Project ${8 - place}` }),
    ),
    ...['Library rules', 'Book list'].map((title, place) =>
      work('assignment', 15 + place, 5 + place, {
        setBy: 'staff-1',
        subjectId: 'subject-10',
        sectionIds: ['section-A', 'section-B'],
        title,
      }),
    ),
  ];
};

/** `holds`: whether the file service has a stored path. */
export function homework(holds: (path: string) => boolean): Answers {
  // Shared by all answers that one call of `homework` returns, and empty until one of them needs
  // it.
  let stored: Work[] | undefined;
  // The dates count from the day of the first request.
  const works = ({ today }: Context) => {
    // Later calls get this same array, not a copy. Creating, updating, removing and submitting
    // change it in place and rely on that.
    stored ??= seeds(today);
    return stored;
  };

  // Without a student the comparison of classes fails first, so the section is never read from
  // nothing.
  const isFor = (student?: Student) => (work: Work) =>
    work.classId === student?.classId && work.sectionIds.includes(student.sectionId);
  // These names serve in both directions: `written` puts the id under them, and `submit` looks for
  // the id under them in its input.
  const ids = { daily: 'homeworkId', vacation: 'vacationId', assignment: 'assignmentId' };
  // One record answers all three sorts of query, so the files appear under each name that a query
  // may ask for. The spreads make new objects, which keeps the added fields out of the stored
  // works.
  const written = (work: Work) => ({
    ...work,
    [ids[work.kind]]: work.id,
    subjectName: subjects.find((one) => one.subjectId === work.subjectId)?.subjectName,
    isActive: true,
    homeworkFiles: work.files,
    vacationFiles: work.files,
    assignmentFiles: work.files.map((one) => ({ ...one, assignmentId: work.id })),
    submissions: work.submissions.map((one) => ({ ...one, assignmentId: work.id })),
  });
  /** The work of one student, with that student's own submissions. */
  const mine = (kind: Kind, context: Context) => {
    // Only the first student counts, so a parent's request must already be narrowed to one child.
    const [student] = context.about;
    // Submissions are filtered before `written` runs, so those of classmates never leave here. The
    // second vacation work begins with submissions of two students, and each of them gets just
    // one.
    return works(context)
      .filter((one) => one.kind === kind && isFor(student)(one))
      .map((one) => ({
        ...one,
        submissions: one.submissions.filter((each) => each.studentId === student?.studentId),
      }))
      .map(written);
  };

  const assignments: Answers[string] = (_, context) => mine('assignment', context);
  /** The homework that is due on a day. `date` is that day, or any moment of it. */
  const daily: Answers[string] = ({ date }, context) => {
    // Both this date and the due date go through `dayKey`, so the times in them don't matter. Work
    // without a due date is on no day.
    const day = dayKey(new Date(date));
    return {
      ...fine(),
      homeworks: mine('daily', context).filter((one) => one.dueDate && dayKey(new Date(one.dueDate)) === day),
    };
  };
  const vacation: Answers[string] = ({ page = 1, limit = 1000 }, context) => {
    const found = mine('vacation', context);
    // Counted before the page is cut out: 12 works with a limit of 5 give 3 pages, and no works
    // give 0.
    const pages = { total: found.length, totalPages: Math.ceil(found.length / limit), currentPage: page };
    return { status: 'success', message: null, ...pages, data: cut(found, page, limit) };
  };

  type Filters = { classId?: string; subjectId?: string; sectionIds?: string[]; pagination?: Pages };
  type Pages = { skip?: number; take?: number };
  /** A page of the work that the signed-in person has set, the newest first. */
  const set = (kind: Kind, filters: Filters | null | undefined, pages: Pages | null | undefined, context: Context) => {
    const { classId, subjectId, sectionIds } = filters ?? {};
    // A filter that is missing or empty lets everything through. For sections one in common is
    // enough: work for A and B is found by asking for B alone.
    const found = works(context)
      .filter((one) => one.kind === kind && one.setBy === context.me?.id)
      .filter((one) => !classId || one.classId === classId)
      .filter((one) => !subjectId || one.subjectId === subjectId)
      .filter((one) => !sectionIds?.length || sectionIds.some((id) => one.sectionIds.includes(id)));
    const { skip = 0, take = 10 } = pages ?? {};
    // `total` counts all matches, not just this page, and `size` tells the caller which `take` was
    // used when none was sent. With 25 matches, skip 20 and take 10 return the last 5.
    return { found: found.slice(skip, skip + take).map(written), total: found.length, size: take };
  };
  const setHomework =
    (kind: Kind): Answers[string] =>
    ({ filters, pagination }, context) => {
      const { found, total, size } = set(kind, filters, pagination, context);
      // With 25 works and the default size of 10 this gives 3 pages.
      return { homeworks: found, total, totalPages: Math.ceil(total / size) };
    };

  /** The fields that an input changes. The app sends a due time as "16:30", as a whole date with that time in it, or not at all. */
  function changes(input: Record<string, unknown>) {
    // Whatever stays in `fields` goes into the work under the name it was sent with. `id` is taken
    // out so that an input can't replace the id that `create` has made.
    const { id, dueDate, dueTime, deadline, deadlineTime, homeworkFiles, attachmentUrls, ...fields } = input;
    // Takes the first "hh:mm" in the text. Without a time the work is due at the last minute of
    // its day.
    const time = /\d\d:\d\d/.exec(`${dueTime ?? ''}`)?.[0] ?? '23:59';
    // `dueDate` wins over `deadline`. A deadline with a time is read as UTC, and one that isn't a
    // valid date makes `toISOString` throw.
    const due = dueDate
      ? instant(`${dueDate}`, time)
      : deadline && new Date(deadlineTime ? `${deadline}T${deadlineTime}Z` : `${deadline}`).toISOString();
    const sent = (homeworkFiles ?? attachmentUrls) as Sent[] | undefined;
    // Absent fields are left out instead of being set to undefined, because `Object.assign` in
    // `update` would copy undefined over the stored value. An empty list of files is still a
    // change: it removes them all.
    return { ...fields, ...(due ? { dueDate: due } : {}), ...(sent && { files: sent.map(attached) }) } as Partial<Work>;
  }
  const create =
    (kind: Kind): Answers[string] =>
    (args, context) => {
      const now = context.now.toISOString();
      // New work goes to the front, which keeps the lists newest first. The defaults stand before
      // `changes`, so the input replaces them. Its argument is found by position, since its name
      // differs between the mutations.
      works(context).unshift({
        kind,
        id: `${kind}-${randomUUID()}`,
        setBy: context.me?.id ?? '',
        classId: '',
        sectionIds: [],
        subjectId: '',
        title: '',
        description: '',
        instructions: '',
        dueDate: null,
        startDate: null,
        endDate: null,
        vacationType: null,
        points: null,
        createdAt: now,
        updatedAt: now,
        files: [],
        submissions: [],
        ...changes(Object.values(args)[0] as Record<string, unknown>),
      });
      return fine('Saved.');
    };
  // Gives nothing both for an unknown id and for another person's work, so both get the same
  // refusal.
  const own = (id: string, context: Context) =>
    works(context).find((one) => one.id === id && one.setBy === context.me?.id);
  const update: Answers[string] = (args, context) => {
    const input = Object.values(args)[0] as { id: string };
    const work = own(input.id, context);
    if (!work) return refused('You have not set this work.');
    // Changes the stored object itself, so its submissions and its place in the list stay.
    // `updatedAt` comes last to win over the input.
    Object.assign(work, changes(input), { updatedAt: context.now.toISOString() });
    return fine('Saved.');
  };
  const remove: Answers[string] = ({ id }, context) => {
    const work = own(id, context);
    if (!work) return refused('You have not set this work.');
    // `own` found the work in this same array, so the index can't be -1, which would remove the
    // last work instead.
    works(context).splice(works(context).indexOf(work), 1);
    return fine('Deleted.');
  };

  const submit =
    (kind: Kind): Answers[string] =>
    ({ input }, context) => {
      const { me, now, today, about } = context;
      const [student] = about;
      const work = works(context).find((one) => one.kind === kind && one.id === input[ids[kind]]);
      // The role is checked too, because a parent's request can also be about a student.
      if (me?.role !== 'Student' || !student) return refused('Only students hand in work.');
      if (!work || !isFor(student)(work)) return refused('This work is not for your class.');
      // Only assignments close. Days are compared, not moments, so work due at 00:00 today can
      // still be handed in until the day ends.
      if (kind === 'assignment' && work.dueDate && dayKey(new Date(work.dueDate)) < today)
        return refused('The due date has passed.');
      const paths: string[] = input.filePath;
      // `every` is true for an empty list, so the length needs its own check.
      if (!paths.length || !paths.every(holds)) return refused('A file is missing. Please choose it again.');
      // Earlier submissions stay: handing in again adds another one, whose marks begin empty.
      work.submissions.push({
        submissionId: `submission-${randomUUID()}`,
        studentId: student.studentId,
        submissionDate: now.toISOString(),
        marks: null,
        remarks: null,
        status: 'submitted',
        files: paths.map(handedIn),
      });
      return fine('Submitted.');
    };

  return {
    getAssignmentsForStudent: assignments,
    getAssignmentsForParent: assignments,
    getDailyHomework: daily,
    getDailyHomeworkByParent: daily,
    getStudentVacationHomework: vacation,
    getStudentVacationHomeworkForParent: vacation,
    submitAssignment: submit('assignment'),
    submitDailyHomework: submit('daily'),
    submitVacationHomework: submit('vacation'),

    getHomeworksByTeacher: setHomework('daily'),
    getVacationHomeworksByTeacher: setHomework('vacation'),
    // Here the pagination lies inside the filters, unlike in the homework queries, and the answer
    // has no number of pages.
    getAssignments: ({ filters }, context) => {
      const { found, total } = set('assignment', filters, filters?.pagination, context);
      return { assignments: found, total };
    },
    createHomework: create('daily'),
    createVaccationHomework: create('vacation'),
    createAssignment: create('assignment'),
    updateHomework: update,
    updateVaccationHomework: update,
    updateAssignment: update,
    removeHomework: remove,
    removeVaccationHomework: remove,
    removeAssignment: remove,
  };
}
