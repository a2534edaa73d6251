// The marks that teachers enter, and the results that follow from them for everybody. Marks are worked out from ids until somebody
// changes them.
import { randomUUID } from 'node:crypto';
import { ownStudents } from './accounts.mts';
import type { Student } from './data.mts';
import { bsOf, chance, homerooms, students, subjects } from './data.mts';
import type { Exam, Exams } from './exams.mts';
import type { Answers, Context } from './kit.mts';
import { cut, fine, refused, studentsIn, teacher } from './kit.mts';
import { taught } from './people.mts';

type Room = { classId: string; sectionId: string; subjectId: string };
/** The marks of a student in one subject of an examination. */
type Mark = {
  /**
   * Null means that no mark has been entered, which differs from a 0: a subject without any mark
   * has no total and no grade.
   */
  theory: number | null;
  practical: number | null;
  /** The letter or number of a subject without marks. */
  value: string | null;
  /**
   * This and `project` replace the practical mark in examinations with Result V2. In others the
   * worked-out marks leave both null.
   */
  attendance: number | null;
  project: number | null;
  absent: boolean;
  /** The parts of the practical mark. */
  criteria: Record<string, number>;
};
/**
 * A null mark together with `absent` false means that nothing has been entered yet.
 */
type Score = { studentId: string; obtainedMark: number | null; absent: boolean };
type Evaluation = Room & {
  evaluationId: string;
  evaluationType: string;
  title: string;
  evaluationDate: string;
  fullMark: number;
  academicYearId: string;
  scores: Score[];
};

/** For each grade the lowest percentage, the letter and the grade point. */
const GRADES: [number, string, number][] = [
  [90, 'A+', 4],
  [80, 'A', 3.6],
  [70, 'B+', 3.2],
  [60, 'B', 2.8],
  [50, 'C+', 2.4],
  [40, 'C', 2],
  [35, 'D', 1.6],
  [0, 'NG', 0],
];
/**
 * To two decimals, for percentages and grade points.
 */
const round = (value: number) => Math.round(value * 100) / 100;
/**
 * To the nearest half mark: 7.3 becomes 7.5 and 7.2 becomes 7.
 */
const half = (value: number) => Math.round(value * 2) / 2;
/**
 * Counts null as 0, and gives 0 for an empty list. Callers that must tell "no marks" from 0 have
 * to check before adding.
 */
const sum = (values: (number | null)[]) => values.reduce<number>((all, one) => all + (one ?? 0), 0);
/**
 * The first row of GRADES whose lower limit is reached wins, so that table must stay in descending
 * order. 29 of 40 is 72.5 %, hence B+ and 3.2. Without a mark, or with full marks of 0, letter,
 * point and share are all null. The share is rounded after the comparison, so 89.996 % shows as 90
 * but remains an A.
 */
const grade = (mark: number | null, full: number) => {
  const share = mark === null || !full ? null : (100 * mark) / full;
  const [, letter = null, point = null] = GRADES.find(([from]) => share !== null && share >= from) ?? [];
  return { letter, point, share: share === null ? null : round(share) };
};
/**
 * Classes 9 and 10. It decides under which names `resultV2Setup` gives the full marks.
 */
const isSecondary = (classId: string) => /-(9|10)$/.test(classId);
const roomOf = ({ classId, sectionId }: Pick<Room, 'classId' | 'sectionId'>) =>
  homerooms.find((one) => one.classId === classId && one.sectionId === sectionId);
const subjectOf = (subjectId: string) => subjects.find((one) => one.subjectId === subjectId);
/**
 * The section and the subject must fit together: teaching the subject in another section of the
 * same class is not enough.
 */
const teaches = (context: Context, { classId, sectionId, subjectId }: Room) =>
  taught(context).some(
    (room) =>
      room.classId === classId &&
      room.sections.some(
        (one) => one.sectionId === sectionId && one.subjects.some((each) => each.subjectId === subjectId),
      ),
  );
// A refusal names all fields as empty, since a missing one would get a made-up value (invent.mts).
const nothing = (message: string) => ({
  ...refused(message),
  results: [],
  marks: null,
  ledger: null,
  students: null,
  total: 0,
  totalPages: 0,
  evaluationId: null,
  theme: null,
  klo: null,
  elaboration: null,
});
const notYours = nothing('You do not teach this subject in this class.');
const unknown = nothing('There is no such examination.');

/**
 * The maps below hold everything that people change, for as long as this set of answers is in use.
 * Reading starts with a look into them and falls back to worked-out marks.
 */
export function marks({ find, fullMarks, deadlineOf, lastDay }: Exams): Answers {
  // Only marks that somebody has changed are in here. `markOf` works out all others on demand.
  const stored = new Map<string, Mark>();
  const keyOf = (exam: Exam, { studentId }: Pick<Student, 'studentId'>, subjectId: string) =>
    `${exam.examId} ${subjectId} ${studentId}`;

  /** Practical work is marked on three criteria, which fill the practical part. */
  function criteriaOf(classId: string, subjectId: string, full: number) {
    // Without a practical part there are no criteria, and callers take the empty list as a sign of
    // that.
    const weights: [string, number][] = full
      ? [
          ['Class participation', 0.2],
          ['Practical or project work', 0.4],
          ['Record keeping and oral test', 0.4],
        ]
      : [];
    // Full marks of 25 are split into 5, 10 and 10. The ids contain class and subject but no
    // examination, so the same criteria serve all examinations of the year.
    return weights.map(([criteriaName, share], index) => ({
      criteriaId: `criterion-${classId}-${subjectId}-${index + 1}`,
      criteriaName,
      weightage: half(full * share),
    }));
  }
  /** In Result V2, attendance and project work share the full marks of the practical part. */
  const componentsOf = (full: number) => ({ attendance: half(full / 5), project: full - half(full / 5) });

  /** A student's marks: the saved ones, or made-up ones if the examination is over. */
  function markOf(exam: Exam, student: Student, subjectId: string, { today }: Context): Mark {
    // A saved mark counts at any time, even before the examination is over, so teachers can enter
    // marks early.
    const known = stored.get(keyOf(exam, student, subjectId));
    if (known) return known;
    const none = { theory: null, practical: null, value: null, attendance: null, project: null, absent: false };
    // The last day itself still counts as not over; made-up marks appear from the day after.
    if (today <= lastDay(exam)) return { ...none, criteria: {} };
    const full = fullMarks(exam, student.classId, subjectId);
    // A student's ability is the same in all subjects and examinations, and a smaller part varies
    // with each. So good students are good throughout, while their marks still differ. The upper
    // limit keeps a mark from passing its full marks. The result is a fraction, not a percentage.
    const share = (part: string) => {
      const ability = 50 + chance(student.studentId, 42);
      return Math.min(100, ability + chance(exam.examId + subjectId + student.studentId + part, 13)) / 100;
    };
    // Subjects without ordinary marks get a text in `value` and nothing else. For a letter the
    // share is graded against 1, as it is a fraction already: 0.72 is 72 % and gives B+. Otherwise
    // the text is a number out of the theory full marks.
    if (full.entryType)
      return {
        ...none,
        criteria: {},
        value: full.entryType === 'LETTER' ? grade(share(''), 1).letter : String(half(share('') * full.theoryFullMark)),
      };
    // With Result V2 the criteria stay empty, which leaves `practical` null below, and attendance
    // and project are filled instead.
    const criteria = exam.resultV2Enabled ? [] : criteriaOf(student.classId, subjectId, full.practicalFullMark);
    // Each criterion is rounded by itself: a weight of 10 and a share of 0.73 give 7.5.
    const given = criteria.map((one) => [one.criteriaId, half(one.weightage * share(one.criteriaId))] as const);
    // Passing 0 for the older kind of examination makes both parts 0, which the lines below turn
    // into null.
    const { attendance, project } = componentsOf(exam.resultV2Enabled ? full.practicalFullMark : 0);
    // The practical mark is the sum of the rounded criteria, so the total always agrees with the
    // parts that teachers see.
    return {
      ...none,
      theory: half(full.theoryFullMark * share('theory')),
      practical: given.length ? sum(given.map(([, mark]) => mark)) : null,
      attendance: attendance ? half(attendance * share('attendance')) : null,
      project: project ? half(project * share('project')) : null,
      criteria: Object.fromEntries(given),
    };
  }
  // Hands the present mark to `next` and stores what comes back as a whole. The old mark may be a
  // made-up one, so fields that `next` leaves alone are saved along with the changed ones and no
  // longer worked out. An unknown student is passed over.
  function change(exam: Exam, studentId: string, subjectId: string, context: Context, next: (old: Mark) => Mark) {
    const student = students.find((one) => one.studentId === studentId);
    if (student) stored.set(keyOf(exam, student, subjectId), next(markOf(exam, student, subjectId, context)));
  }
  /** The refusal if marks can't be stored now; null if they can. */
  function obstacle(exam: Exam | undefined, room: Room, entries: { studentId: string }[], context: Context) {
    // Also covers a class that does not take part and a subject that is not examined in it.
    if (!exam?.classes.get(room.classId)?.includes(room.subjectId)) return unknown;
    if (!teaches(context, room)) return notYours;
    // An examination without a deadline takes marks at any time.
    const deadline = deadlineOf(exam);
    if (deadline && Date.parse(deadline) < context.now.getTime()) return refused('The submission deadline has passed.');
    // One student from elsewhere refuses the whole list. Callers ask this before their first
    // change, so a refused list leaves nothing half saved. An empty list passes.
    const here = new Set(studentsIn(room).map((one) => one.studentId));
    return entries.every((one) => here.has(one.studentId)) ? null : refused('A student is not in this class.');
  }

  /** One subject of a result, under every name that the schema has for its fields, such as `practicalGrade` and `internalGrade`. */
  function subjectResult(exam: Exam, student: Student, subjectId: string, context: Context) {
    const mark = markOf(exam, student, subjectId, context);
    const { theoryFullMark, practicalFullMark, entryType = null } = fullMarks(exam, student.classId, subjectId);
    // With Result V2 the internal mark is attendance plus project, and if one of them is missing
    // it counts as 0. If both are missing, the practical mark is used, which may be null as well.
    const internal =
      exam.resultV2Enabled && (mark.attendance !== null || mark.project !== null)
        ? sum([mark.attendance, mark.project])
        : mark.practical;
    const practicalMark = practicalFullMark ? internal : null;
    // Null only if neither part has a mark, or if the subject has no marks by nature. A single
    // part is enough for a total: 50 of 75 in theory without a practical mark out of 25 is 50 of
    // 100, and so a C+.
    const totalMark =
      entryType || (mark.theory === null && practicalMark === null) ? null : sum([mark.theory, practicalMark]);
    const [theory, practical, total] = [
      grade(mark.theory, theoryFullMark),
      grade(practicalMark, practicalFullMark),
      grade(totalMark, theoryFullMark + practicalFullMark),
    ];
    // A subject has four credit hours, three for theory and one for practical work, or all four
    // for theory if there is no practical part. Subjects with an entry type have none and so carry
    // no weight.
    const creditHours = entryType ? 0 : 4;
    const practicalCreditHour = practicalFullMark ? creditHours / 4 : 0;
    // Several names share one value, so a change to one must be made to its twins too. They differ
    // where a subject has an entry type: `theoryObtainMark` is emptied but `writtenMark` is not,
    // and `totalGrade` shows an entered letter while `finalGrade` does not.
    return {
      ...subjectOf(subjectId),
      isNonCredit: !!entryType,
      isGradable: !entryType,
      entryType,
      nonGradableValue: mark.value,
      theoryObtainMark: entryType ? null : mark.theory,
      practicalObtainMark: practicalMark,
      theoryFullMark,
      practicalFullMark,
      totalMark,
      theoryGrade: theory.letter,
      practicalGrade: practical.letter,
      totalGrade: entryType === 'LETTER' ? mark.value : total.letter,
      theoryGradePoint: theory.point,
      practicalGradePoint: practical.point,
      totalGradePoint: total.point,
      theoryCreditHour: creditHours - practicalCreditHour,
      practicalCreditHour,
      weightedGradePoint: total.point === null ? null : total.point * creditHours,
      percentage: total.share,
      creditHour: creditHours,
      attendanceMark: mark.attendance,
      projectMark: mark.project,
      writtenMark: mark.theory,
      theoryObtained: mark.theory,
      internalObtained: practicalMark,
      internalFullMark: practicalFullMark,
      internalGrade: practical.letter,
      internalGradePoint: practical.point,
      finalGrade: total.letter,
      finalGradePoint: total.point,
      absent: mark.absent,
    };
  }

  function result(exam: Exam, student: Student, context: Context) {
    // One row for each subject that the class is examined in. A class that does not take part
    // gives no rows.
    const own = (exam.classes.get(student.classId) ?? []).map((id) => subjectResult(exam, student, id, context));
    // Subjects with an entry type are shown in the result but count neither for the total nor for
    // the grade.
    const counted = own.filter((one) => one.isGradable);
    const marked = counted.filter((one) => one.totalMark !== null);
    // Takes in the subjects that have no marks yet. With two subjects of four hours, one at 3.2
    // and the other empty, the average is 12.8 / 8 = 1.6.
    const hours = sum(counted.map((one) => one.creditHour));
    const point = marked.length && hours ? round(sum(counted.map((one) => one.weightedGradePoint)) / hours) : null;
    // One subject without a grade or with NG is enough to leave the whole result ungraded, however
    // good the others are.
    const isGraded = counted.every((one) => one.totalGrade && one.totalGrade !== 'NG');
    // Here `from` is the grade point, the third value of a row, not the percentage. An average
    // gets the letter of the next higher step as soon as it is above the one below: 3.3 is more
    // than 3.6 - 0.4 and gives an A. An ungraded result finds no row and keeps NG.
    const [, letter = 'NG'] = GRADES.find(([, , from]) => isGraded && (point ?? 0) > from - 0.4) ?? [];
    // The full marks of all counted subjects, also of those without marks, so the percentage too
    // grows as marks come in.
    const full = sum(counted.map((one) => one.theoryFullMark + one.practicalFullMark));
    const totalMarks = marked.length ? sum(marked.map((one) => one.totalMark)) : null;
    const totalGrade = marked.length ? letter : null;
    // Without any mark, total, grade, average and outcome are all null, so that a student whose
    // marks are still to come does not look like one who failed.
    return {
      ...student,
      boardNumbers: [],
      subjects: own,
      totalMarks,
      totalGrade,
      totalGradePoint: point,
      percentage: totalMarks === null || !full ? null : round((100 * totalMarks) / full),
      gpa: point,
      gpaGrade: totalGrade,
      result: totalMarks === null ? null : isGraded ? 'Passed' : 'Not graded',
    };
  }
  type Result = ReturnType<typeof result>;
  /** The results of all students who take part, with their ranks. Students without a grade have no rank. */
  function results(exam: Exam, context: Context, { classId = '', sectionId = '' }: Partial<Room> = {}) {
    // Whole classes are worked out even if one section is wanted, because the rank in the class
    // needs all its students. An empty class id takes in all classes of the examination.
    const inClass = new Map<string, Result[]>();
    for (const id of exam.classes.keys())
      if (!classId || id === classId)
        inClass.set(
          id,
          studentsIn({ classId: id }).map((one) => result(exam, one, context)),
        );
    // The rank is one more than the number of students with a higher total. Equal totals share a
    // rank and the next one is left out: 90, 85, 85 and 80 get 1, 2, 2 and 4. Marks decide here,
    // not the grade point average. Results with NG do not push others down.
    const place = (one: Result, others: Result[]) =>
      one.totalGrade && one.totalGrade !== 'NG'
        ? 1 + others.filter((each) => each.totalGrade !== 'NG' && (each.totalMarks ?? 0) > (one.totalMarks ?? 0)).length
        : null;
    // The section is filtered after the class is complete, and each rank is still taken from the
    // full list `all`.
    return [...inClass.values()].flatMap((all) =>
      all
        .filter((one) => !sectionId || one.sectionId === sectionId)
        .map((one) => {
          const classRank = place(one, all);
          const inSection = all.filter((each) => each.sectionId === one.sectionId);
          return { ...one, rank: classRank, classRank, sectionRank: place(one, inSection) };
        }),
    );
  }

  /** The results of the students whom a student or a parent asks about, once they are published. */
  const published = (examId: string, who: 'Students' | 'Parents', context: Context) => {
    const exam = find(examId, context);
    if (!exam) return { ...unknown, rows: [] };
    // Two things must come together: the setting for this kind of reader, and the end of the
    // examination. The rows stay empty in a refusal, so callers can treat both cases alike.
    if (!exam.settings?.[`visibleTo${who}`] || context.today <= lastDay(exam))
      return { ...refused(`The results of the ${exam.name} have not been published yet.`), rows: [] };
    const own = new Set(context.about.map((one) => one.studentId));
    // Each class is worked out once, even if a parent has two children in it. The ranks need the
    // classmates, whose rows are then dropped, leaving the own students.
    const rooms = [...new Set(context.about.map((one) => one.classId))];
    const rows = rooms.flatMap((classId) => results(exam, context, { classId }));
    return { ...fine(), rows: rows.filter((one) => own.has(one.studentId)) };
  };
  // The rows must be complete here, as total and number of pages are taken from them: 21 rows with
  // a limit of 10 make 3 pages.
  const page = <Row,>(rows: Row[], number: number, limit: number) => ({
    ...fine(),
    students: cut(rows, number, limit),
    total: rows.length,
    totalPages: Math.ceil(rows.length / limit),
  });
  /** Makes an answer about an examination which students and parents don't get. */
  const ledger =
    (answer: (exam: Exam, args: Parameters<Answers[string]>[0], context: Context) => unknown): Answers[string] =>
    (args, context) => {
      // Comes before the search for the examination, so students and parents get the same answer
      // whether it exists or not.
      if (ownStudents(context.me)) return nothing('You may not read the ledgers of the school.');
      const exam = find(args.examId, context);
      return exam ? answer(exam, args, context) : unknown;
    };
  const detail = ledger((exam, { studentId }, context) => {
    // A class id that no examination has, so `results` returns nothing and the student is reported
    // as missing. An empty id would instead switch off the filter and work out all classes.
    const { classId } = students.find((one) => one.studentId === studentId) ?? { classId: 'nowhere' };
    const row = results(exam, context, { classId }).find((one) => one.studentId === studentId);
    return row ? { ...fine(), ledger: row } : nothing('There is no such student.');
  });

  /** The evaluations by their ids. The school begins with some for the current year, in which Class 8 A has no marks yet. */
  const evaluations = new Map<string, Evaluation>();
  function evaluationsOf(academicYearId: string, { today }: Context) {
    // Fills the map at the first question. The size is the only sign of whether this has happened,
    // so nothing may be stored before this function has run once.
    if (!evaluations.size)
      for (const { classId, sectionId } of homerooms)
        for (const { subjectId } of subjects.slice(0, 7))
          for (const [evaluationType, title, fullMark] of [
            ['attendance', 'Attendance of the first term', 10],
            ['project', 'First project', 20],
          ] as const) {
            const evaluationId = [evaluationType, classId, sectionId, subjectId].join('-');
            const isOpen = classId === 'class-8' && sectionId === 'section-A';
            const scores = studentsIn({ classId, sectionId }).map(({ studentId }) => {
              // Of the values of `luck`, 0 means absent and 1 means not marked yet. From 2 on
              // there is a mark: 10 gives 80 %, which is 16 of 20. In the open class nobody has a
              // mark or is absent.
              const luck = chance(evaluationId + studentId, 20);
              const absent = !isOpen && luck === 0;
              const obtainedMark = isOpen || luck < 2 ? null : half((fullMark * (60 + 2 * luck)) / 100);
              return { studentId, absent, obtainedMark };
            });
            // All evaluations made here belong to the year in which today lies, so asking for
            // another year gives an empty list until something is saved for it.
            const year = `year-${bsOf(today).year}`;
            const what = { evaluationId, evaluationType, title, fullMark, evaluationDate: `${today}T05:00:00.000Z` };
            evaluations.set(evaluationId, { ...what, classId, sectionId, subjectId, academicYearId: year, scores });
          }
    return [...evaluations.values()].filter((one) => one.academicYearId === academicYearId);
  }
  /** The evaluations from which the project marks of an examination are calculated. Only the monthly test has such marks. */
  const convertedBy = (exam: Exam, context: Context) =>
    exam.type === 'Monthly Test'
      ? evaluationsOf(`year-${exam.year}`, context).filter((one) => one.evaluationType === 'project')
      : [];

  type Elaboration = { elaborationId: string; description: string; learningMaterial: null };
  type Outcome = { kloId: string; description: string; elaborations: Elaboration[] };
  // `academicYearId` is missing in the themes that the school begins with, and `getThemes` then
  // shows them in any year.
  type Theme = Room & { themeId: string; name: string; academicYearId?: string; keyLearningOutcomes: Outcome[] };
  // One theme for each homeroom. The ids are random, so they differ each time the answers are set
  // up and can't be relied on afterwards.
  const themes: Theme[] = homerooms.map(({ classId, sectionId }) => {
    const elaboration = (description: string) => ({ elaborationId: randomUUID(), description, learningMaterial: null });
    return {
      themeId: randomUUID(),
      name: 'Numbers and their use',
      classId,
      sectionId,
      subjectId: 'subject-1',
      keyLearningOutcomes: [
        {
          kloId: randomUUID(),
          description: 'Works with fractions and decimals in tasks from daily life, and explains each step to others',
          elaborations: [
            elaboration('Adds and subtracts fractions with different denominators'),
            elaboration('Changes fractions to decimals and back, and says which of several numbers is the largest'),
          ],
        },
        { kloId: randomUUID(), description: 'Estimates before working out', elaborations: [] },
      ],
    };
  });
  // By elaboration id: the rows of scores here, the text of the learning material in the map
  // below.
  const scores = new Map<string, { studentId: string }[]>();
  const materials = new Map<string, string>();
  // Collected anew on each call, since themes come and go.
  const outcomes = () => themes.flatMap((one) => one.keyLearningOutcomes);
  /** The changes of one of three levels: themes, their learning outcomes, and the elaborations of these. */
  function level<Row extends object>(name: string, id: keyof Row & string, lists: () => Row[][]) {
    const gone = nothing('This has been deleted meanwhile.');
    const answer = (row: Row) => ({ ...fine(), [name]: row });
    // The rows of a level are spread over many lists, one for each parent. This finds the list
    // that holds the row, and its place there, so that `change` and `remove` can work on the
    // original. It asks `lists` each time, so it also sees rows that were added since.
    const holding = (input: Row) =>
      lists()
        .map((list) => ({ list, at: list.findIndex((one) => one[id] === input[id]) }))
        .find((one) => one.at >= 0);
    return {
      // An undefined list means that the parent was not found; the new row is then dropped and the
      // answer says that it has been deleted.
      add(list: Row[] | undefined, row: Row) {
        list?.push(row);
        return list ? answer(row) : gone;
      },
      change: ({ input }: { input: Row }) => {
        const place = holding(input);
        // Writes the given fields into the stored row and leaves the others, including the lists
        // below it.
        return place ? answer(Object.assign(place.list[place.at] as Row, input)) : gone;
      },
      remove: ({ input }: { input: Row }) => {
        const place = holding(input);
        // If no list holds the row, `row` is undefined and the answer is `gone`. Lower levels are
        // nested in the row, so they disappear with it.
        const [row] = place?.list.splice(place.at, 1) ?? [];
        return row ? answer(row) : gone;
      },
    };
  }
  // Three levels with the same code: all themes are in one list, outcomes have a list for each
  // theme, and elaborations one for each outcome.
  const themeLevel = level<Theme>('theme', 'themeId', () => [themes]);
  const outcomeLevel = level<Outcome>('klo', 'kloId', () => themes.map((one) => one.keyLearningOutcomes));
  const elaborationLevel = level<Elaboration>('elaboration', 'elaborationId', () =>
    outcomes().map((one) => one.elaborations),
  );

  return {
    getAssignedClasses: ({ examId }, context) => {
      const exam = find(examId, context);
      // Homerooms come once per section, so the class ids are first made unique. An unknown
      // examination leaves no classes, and the answer is still a success.
      const classes = [...new Set(homerooms.map((one) => one.classId))].filter((id) => exam?.classes.has(id));
      // Each class is represented by the first of its homerooms.
      return { ...fine(), classes: classes.map((classId) => homerooms.find((one) => one.classId === classId)) };
    },
    getAssignedSubjects: ({ examId, classId }, context) => {
      const ids = find(examId, context)?.classes.get(classId) ?? [];
      const found = subjects.filter((one) => ids.includes(one.subjectId));
      return {
        ...fine(),
        subjects: found.map((one) => ({
          ...one,
          examSubjectId: `${examId}-${classId}-${one.subjectId}`,
          theorySubjectCode: one.subjectCode,
          internalSubjectCode: `${one.subjectCode}1`,
        })),
      };
    },
    getFullMarksForASubject: ({ examId, classId, subjectId }, context) => {
      const exam = find(examId, context);
      // A subject that is not part of the examination is no error here: the answer succeeds with
      // null marks.
      if (!exam?.classes.get(classId)?.includes(subjectId))
        return { ...fine('This subject has no full marks yet.'), marks: null };
      const { theoryFullMark, practicalFullMark, entryType = null } = fullMarks(exam, classId, subjectId);
      // With Result V2 the practical full marks are shown as 0, while the credit hours still
      // follow the real value and are split into 3 and 1.
      const marks = {
        ...subjectOf(subjectId),
        subjectMarksId: `${examId}-${classId}-${subjectId}`,
        isCreditHourSystemEnabled: true,
        theoryFullMark,
        practicalFullMark: exam.resultV2Enabled ? 0 : practicalFullMark,
        theoryCreditHour: practicalFullMark ? 3 : 4,
        practicalCreditHour: practicalFullMark ? 1 : 0,
        isGradable: !entryType,
        entryType,
        allowedLetterGrades: entryType === 'LETTER' ? GRADES.map(([, letter]) => letter) : [],
      };
      return { ...fine(), marks };
    },
    findResult: ({ input }, context) => {
      const exam = find(input.examId, context);
      if (!exam) return unknown;
      // Starts from the computed row and puts the marks as entered back over it. `subjectResult`
      // empties the theory mark of subjects with an entry type, and with Result V2 it gives
      // attendance plus project as the practical mark.
      const results = studentsIn(input).map((one) => {
        const mark = markOf(exam, one, input.subjectId, context);
        const row = subjectResult(exam, one, input.subjectId, context);
        return { ...one, ...row, theoryObtainMark: mark.theory, practicalObtainMark: mark.practical };
      });
      return { ...fine(), results };
    },
    createOrUpdateResult: ({ input }, context) => {
      const exam = find(input.examId, context);
      const refusal = obstacle(exam, input, input.results, context);
      // `obstacle` already refuses a missing examination; asking for `exam` again lets TypeScript
      // know that it exists below.
      if (!exam || refusal) return refusal ?? unknown;
      // Sets theory, practical and value together. Criteria, attendance, project and absence come
      // from the old mark and stay.
      for (const one of input.results)
        change(exam, one.studentId, input.subjectId, context, (old) => ({
          ...old,
          theory: one.theoryObtainMark,
          practical: one.practicalObtainMark,
          value: one.nonGradableValue ?? null,
        }));
      return fine('The marks have been saved.');
    },

    getCurriculamEvaluationDetails: ({ input: { classId, sectionId, subjectId } }) => {
      // The criteria hold for the whole year, so they can't ask an examination for its full marks.
      const criteria = criteriaOf(classId, subjectId, Number(subjectId.slice(8)) < 8 ? 25 : 0);
      // Subjects 1 to 7 have a practical part of 25 marks. From subject-8 on the criteria are
      // empty and the answer is null.
      return criteria.length
        ? { evaluationId: `practical-${classId}-${sectionId}-${subjectId}`, totalMark: 25, criteria }
        : null;
    },
    getEvaluationMarks: ({ examId, classId, sectionId, subjectId, academicYearId }, context) => {
      const exam = find(examId, context);
      if (!exam) return unknown;
      const room = { examId, classId, sectionId, subjectId, academicYearId };
      // One row for each student and criterion that has a mark, so before the end of an
      // examination, with nothing saved, the list is empty.
      const marks = studentsIn(room).flatMap(({ studentId }) => {
        const student = students.find((one) => one.studentId === studentId) as Student;
        return Object.entries(markOf(exam, student, subjectId, context).criteria).map(([criteriaId, obtainMark]) => ({
          ...room,
          markId: `${examId}-${studentId}-${criteriaId}`,
          evaluationId: `practical-${classId}-${sectionId}-${subjectId}`,
          studentId,
          criteriaId,
          obtainMark,
        }));
      });
      return { ...fine(), marks };
    },
    upsertEvaluationMarks: ({ input }, context) => {
      const given: (Room & { examId: string; studentId: string; criteriaId: string; obtainMark: number })[] =
        input.marks;
      // The first entry stands for the examination and the room of the list. An empty list has
      // none, so the answer is that the examination is unknown.
      const [first] = given;
      const exam = first && find(first.examId, context);
      const refusal = first && obstacle(exam, first, given, context);
      if (!exam || refusal) return refusal ?? unknown;
      for (const one of given)
        change(exam, one.studentId, one.subjectId, context, (old) => {
          // Replaces one criterion and adds up all of them again, so 5, 8 and 9 make a practical
          // mark of 22. Criteria that were not sent keep their old marks and are part of the sum.
          const criteria = { ...old.criteria, [one.criteriaId]: one.obtainMark };
          return { ...old, criteria, practical: sum(Object.values(criteria)) };
        });
      return fine('The practical marks have been saved.');
    },

    resultV2ExamSetting: ({ examId }, context) => {
      const exam = find(examId, context);
      return {
        examId,
        isEnabled: !!exam?.resultV2Enabled,
        isFinalExam: false,
        autoConvertTheoryMarks: false,
        attendanceEvaluationIds: [],
        projectEvaluationIds: exam ? convertedBy(exam, context).map((one) => one.evaluationId) : [],
      };
    },
    resultV2Setup: ({ input: { examId, classId } }, context) => {
      const exam = find(examId, context);
      // Empty if the examination is unknown, does not use Result V2 or leaves out this class. The
      // cast below is therefore reached only with an examination.
      const ids = (exam?.resultV2Enabled && exam.classes.get(classId)) || [];
      const settings = ids.flatMap((subjectId) => {
        const full = fullMarks(exam as Exam, classId, subjectId);
        // Both kinds of classes have the same split, under different names: 25 gives 5 and 20,
        // called attendance and project in basic classes, participation and practical in secondary
        // ones. The names of the other kind are null. Subjects with an entry type are left out.
        const { attendance, project } = componentsOf(full.practicalFullMark);
        const level = isSecondary(classId) ? 'secondary' : 'basic';
        const written = { writtenFullMark: full.theoryFullMark, externalFullMark: full.theoryFullMark };
        return full.entryType
          ? []
          : [
              {
                ...subjectOf(subjectId),
                ...written,
                classLevel: level,
                attendanceFullMark: level === 'basic' ? attendance : null,
                projectFullMark: level === 'basic' ? project : null,
                participationFullMark: level === 'basic' ? null : attendance,
                practicalFullMark: level === 'basic' ? null : project,
              },
            ];
      });
      return { ...fine(), settings };
    },
    resultV2Marks: ({ input }, context) => {
      const exam = find(input.examId, context);
      if (!exam) return unknown;
      // Holds for the whole examination, not for single students: true if there is at least one
      // project evaluation to calculate from.
      const projectAutoConverted = convertedBy(exam, context).length > 0;
      const marks = studentsIn(input).map((one) => {
        const { theory, attendance, project, absent } = markOf(exam, one, input.subjectId, context);
        return {
          studentId: one.studentId,
          attendanceMark: attendance,
          projectMark: project,
          writtenMark: theory,
          absent,
          writtenAutoConverted: false,
          attendanceAutoConverted: false,
          projectAutoConverted,
        };
      });
      return { ...fine(), marks };
    },
    saveResultV2Marks: ({ input }, context) => {
      const exam = find(input.examId, context);
      const refusal = obstacle(exam, input, input.entries, context);
      if (!exam || refusal) return refusal ?? unknown;
      // A mark that is left out becomes null, so a teacher can clear it again. The practical mark
      // and its criteria are not touched.
      for (const { studentId, attendanceMark, projectMark, writtenMark, absent } of input.entries)
        change(exam, studentId, input.subjectId, context, (old) => ({
          ...old,
          attendance: attendanceMark ?? null,
          project: projectMark ?? null,
          theory: writtenMark ?? null,
          absent,
        }));
      return fine();
    },
    resultV2Evaluations: ({ input: { academicYearId, evaluationType } }, context) => {
      // Out of all evaluations of the year, a teacher gets those of the wanted type in the rooms
      // and subjects that they teach.
      const found = evaluationsOf(academicYearId, context).filter(
        (one) => one.evaluationType === evaluationType && teaches(context, one),
      );
      // The evaluation is spread last, so its own fields win over those of the homeroom and the
      // subject.
      return { ...fine(), evaluations: found.map((one) => ({ ...roomOf(one), ...subjectOf(one.subjectId), ...one })) };
    },
    saveResultV2Evaluation: ({ input }, context) => {
      if (!teaches(context, input)) return notYours;
      // Called for its effect, not its result: it puts in the evaluations that the school begins
      // with. If the new one were stored first, the map would no longer be empty and those would
      // never be added.
      evaluationsOf(input.academicYearId, context);
      // An id in the input replaces that evaluation as a whole, scores included; without one a new
      // evaluation is made.
      const evaluationId = input.evaluationId ?? randomUUID();
      evaluations.set(evaluationId, { ...input, evaluationId });
      return { ...fine(input.evaluationId ? 'The marks have been saved.' : null), evaluationId };
    },

    getThemes: ({ input: { classId, sectionId, subjectId, academicYearId } }) => ({
      ...fine(),
      themes: themes.filter(
        (one) =>
          one.classId === classId &&
          one.sectionId === sectionId &&
          one.subjectId === subjectId &&
          (one.academicYearId ?? academicYearId) === academicYearId,
      ),
    }),
    // The id and the empty list of outcomes are set after the input, so the input can't bring its
    // own.
    createTheme: ({ input }, context) =>
      teaches(context, input)
        ? themeLevel.add(themes, { ...input, themeId: randomUUID(), keyLearningOutcomes: [] })
        : notYours,
    updateTheme: themeLevel.change,
    deleteTheme: themeLevel.remove,
    // If the theme is gone, the list is undefined and `add` answers that it has been deleted.
    createKlo: ({ input: { themeId, description } }) =>
      outcomeLevel.add(themes.find((one) => one.themeId === themeId)?.keyLearningOutcomes, {
        kloId: randomUUID(),
        description,
        elaborations: [],
      }),
    updateKlo: outcomeLevel.change,
    deleteKlo: outcomeLevel.remove,
    // Works as in `createKlo`, one level lower: the outcome is looked for in all themes.
    createElaboration: ({ input: { kloId, description } }) =>
      elaborationLevel.add(outcomes().find((one) => one.kloId === kloId)?.elaborations, {
        elaborationId: randomUUID(),
        description,
        learningMaterial: null,
      }),
    updateElaboration: elaborationLevel.change,
    deleteElaboration: elaborationLevel.remove,
    getLearningMaterial: ({ input: { elaborationId } }) => {
      const text = materials.get(elaborationId);
      // Missing and empty texts both lead to null, so saving an empty text takes the material
      // away.
      const learningMaterial = text
        ? { materialId: `material-${elaborationId}`, elaborationId, materials: text }
        : null;
      return { ...fine(), learningMaterial };
    },
    getStudentEvaluations: ({ input: { elaborationId } }) => ({
      ...fine(),
      evaluations: scores.get(elaborationId) ?? [],
    }),
    bulkCreateOrUpdateEvaluations: ({ input }) => {
      const { elaborationId, learningMaterials, evaluations: given } = input;
      materials.set(elaborationId, learningMaterials);
      // The empty fields come first and are replaced by what was sent. The ids come last and can't
      // be replaced. They are made from elaboration and student, so saving again gives the same
      // ids.
      const rows = given.map((one: { studentId: string }) => ({
        regularScore: null,
        regularDate: null,
        additionalScore: null,
        additionalDate: null,
        remarks: null,
        ...one,
        elaborationId,
        evaluationId: `score-${elaborationId}-${one.studentId}`,
      }));
      // Replaces all rows of this elaboration. A student who is missing from the input loses the
      // earlier scores, so callers must send the complete list.
      scores.set(elaborationId, rows);
      return { ...fine(), evaluations: rows };
    },

    resultLedgerStudent: ({ examId }, context) => {
      // `rows` is taken out, so the outcome carries only the success, the message and, for an
      // unknown examination, the empty fields.
      const { rows, ...outcome } = published(examId, 'Students', context);
      return { ...outcome, ledger: rows[0] ?? null };
    },
    resultLedgerParent: ({ examId, page: number, limit }, context) => {
      const { rows, ...outcome } = published(examId, 'Parents', context);
      // Counts the children's rows before the page is cut. A refusal has no rows and so gives 0
      // pages.
      const totalPages = Math.ceil(rows.length / limit);
      return { ...outcome, ledger: cut(rows, number, limit), total: rows.length, totalPages };
    },
    resultV2StudentLedger: ({ examId }, context) => {
      const { rows, ...outcome } = published(examId, 'Students', context);
      return { ...outcome, ledger: rows };
    },
    resultV2ParentLedger: ({ examId }, context) => {
      const { rows, ...outcome } = published(examId, 'Parents', context);
      return { ...outcome, ledger: rows };
    },
    resultLedgerPrincipalSummary: ledger((exam, { page: number, limit, classId, sectionId }, context) =>
      page(results(exam, context, { classId, sectionId }), number, limit),
    ),
    resultLedgerPrincipalDetail: detail,
    resultLedgerTeacherSummary: ledger((exam, { page: number, limit }, context) => {
      // The homeroom limits the rows to the teacher's own class and section. The rank in the class
      // still counts the students of the other sections.
      const room = teacher(context)?.homeroom;
      return room
        ? page(results(exam, context, room), number, limit)
        : nothing('You are not the class teacher of any class.');
    }),
    resultLedgerTeacherDetail: detail,
    resultLedgerTeacherSubjectSummary: ledger((exam, { page: number, limit, ...room }, context) => {
      // Looks at the subject, not at the homeroom, so each subject teacher can read this list for
      // the rooms they teach.
      if (!teaches(context, room)) return notYours;
      const rows = studentsIn(room).map((one) => ({
        ...one,
        subject: subjectResult(exam, one, room.subjectId, context),
      }));
      return page(rows, number, limit);
    }),
    resultLedgerTeacherSubjectDetail: ledger((exam, { studentId, ...room }, context) => {
      // The student must be in the very room that the teacher names and teaches; an id from
      // another room is refused like a foreign subject.
      const student = studentsIn(room).find((one) => one.studentId === studentId);
      if (!student || !teaches(context, room)) return notYours;
      // The subject stands in a list of one, so the ledger keeps the shape of a full result,
      // though without totals and ranks.
      return { ...fine(), ledger: { ...student, subjects: [subjectResult(exam, student, room.subjectId, context)] } };
    }),
  };
}
