// The school's examinations: their set-up, what students and parents read of them, and who sits and who supervises in which room.
import * as data from './data.mts';
import { addDays, classes, instant, students, subjects, subjectsOf, teachers, weekday } from './data.mts';
import type { Answers, Context } from './kit.mts';
import { cut, days, fine, refused, studentsIn } from './kit.mts';
import { taught } from './people.mts';

type Marks = {
  theoryFullMark: number;
  practicalFullMark: number;
  /** "LETTER" or "NUMBER" for a subject that gets one letter or number in place of marks. */
  entryType?: string;
};
type Settings = { examId: string; evaluationType: string; gradingTemplate: string } & Record<
  `visibleTo${'Students' | 'Teachers' | 'Parents'}`,
  boolean
>;
export type Exam = {
  examId: string;
  year: number;
  name: string;
  type: string;
  status: string | null;
  first: string;
  length: number;
  submissionDeadline: string | null;
  resultV2Enabled: boolean;
  /** The subjects of each class that takes part. */
  classes: Map<string, string[]>;
  settings: Settings | null;
};

type Paper = {
  isHoliday: boolean;
  examDate: string;
  subjectName?: string;
  holidayName: string | null;
  startTime: string | null;
  endTime: string | null;
};

const SHIFTS = [
  ['Morning shift', '07:00 AM', '09:00 AM'],
  ['Day shift', '11:00 AM', '01:00 PM'],
  ['Afternoon shift', '02:00 PM', '04:00 PM'],
] as const;
/** The day itself, or the Sunday after a Saturday. */
const nextOpenDay = (day: string) => (weekday(day) === 'SATURDAY' ? addDays(day, 1) : day);
const unknown = refused('There is no such examination.');

const usual: Marks = { theoryFullMark: 75, practicalFullMark: 25 };
/** Subjects that are not marked in the usual way, by their ids. */
const special: Record<string, Marks> = {
  'subject-8': { theoryFullMark: 0, practicalFullMark: 0, entryType: 'LETTER' },
  'subject-9': { theoryFullMark: 100, practicalFullMark: 0 },
  'subject-10': { theoryFullMark: 50, practicalFullMark: 0, entryType: 'NUMBER' },
};

export function examinations() {
  const added: Exam[] = [];
  const seeded = new Map<string, Exam>();
  const marks = new Map<string, Marks>();
  const printed = new Set<string>();

  /** The examinations of a year, the newest first. The school begins with four a year, which all classes take and everybody sees. */
  function ofYear(year: number, today: string) {
    const ago = 365 * (data.bsOf(today).year - year);
    const seeds = data.examinations.map(([name = '', type = '', status = null, from, length, kind, days], index) => {
      const examId = `exam-${year}-${index + 1}`;
      const known = seeded.get(examId);
      if (known) return known;
      const first = nextOpenDay(addDays(today, Number(from) - ago));
      const exam: Exam = {
        examId,
        year,
        name,
        type,
        status: ago > 0 ? 'completed' : status,
        first,
        length: Number(length),
        submissionDeadline: days ? addDays(today, Number(days) - ago) : null,
        resultV2Enabled: kind === 'V2',
        classes: new Map(classes.map((one) => [one.classId, one.subjectIds])),
        settings: {
          examId,
          evaluationType: 'grade',
          gradingTemplate: 'letters',
          visibleToStudents: true,
          visibleToTeachers: true,
          visibleToParents: true,
        },
      };
      seeded.set(examId, exam);
      return exam;
    });
    return [...added.filter((one) => one.year === year), ...seeds];
  }
  const find = (examId: string, { year, today }: Context) =>
    [...ofYear(Number(examId.split('-')[1]) || year, today), ...added].find((one) => one.examId === examId);

  const fullMarks = ({ examId }: Exam, classId: string, subjectId: string) => ({
    ...(special[subjectId] ?? usual),
    ...marks.get(`${examId} ${classId} ${subjectId}`),
  });
  /** When the marks must be there; null for an examination without a deadline. */
  function deadlineOf({ submissionDeadline }: Exam) {
    const isDay = /^\d{4}-\d\d-\d\d$/.test(submissionDeadline ?? '') && Date.parse(submissionDeadline ?? '');
    return submissionDeadline && isDay ? instant(submissionDeadline, '17:00') : submissionDeadline;
  }

  const lastDay = (exam: Exam) => nextOpenDay(addDays(exam.first, exam.length - 1));
  /** An examination under all field names of the schema, such as `examName` in the lists and `examinationName` in the set-up. */
  const record = (exam: Exam) => ({
    examId: exam.examId,
    examName: exam.name,
    examType: exam.type,
    submissionDeadline: exam.submissionDeadline,
    examStartDate: exam.first,
    examEndDate: lastDay(exam),
    academicYear: { academicYearId: `year-${exam.year}`, academicYear: String(exam.year) },
    examinationId: exam.examId,
    examinationName: exam.name,
    examinationType: exam.type,
    examinationStatus: exam.status,
    examinationStartDate: exam.first,
    examinationEndDate: lastDay(exam),
    examinationYear: String(exam.year),
    resultV2Enabled: exam.resultV2Enabled,
  });
  const yearOf = (academicYearId: string | null | undefined, { year }: Context) =>
    Number(academicYearId?.replace('year-', '')) || year;
  const listFor =
    (sees: (exam: Exam, context: Context) => boolean | undefined): Answers[string] =>
    ({ academicYearId }, context) =>
      ofYear(yearOf(academicYearId, context), context.today)
        .filter((exam) => sees(exam, context))
        .map(record);
  const takesPart = (exam: Exam, { about }: Context) => exam.classes.has(about[0]?.classId ?? '');

  /** The papers of a class, spread over the days of the examination. Saturdays are free. */
  function papers(exam: Exam, classId: string) {
    const ids = exam.classes.get(classId) ?? [];
    if (!ids.length) return [];
    const all = days(exam.first, lastDay(exam));
    const written = all.filter((day) => day === nextOpenDay(day));
    const before = (place: number) => Math.ceil((place * ids.length) / written.length);
    return all.flatMap<Paper>((day) => {
      // `examDate` is the day after the paper, so the app must show the day before it.
      const examDate = addDays(day, 1);
      const noTimes = { startTime: null, endTime: null };
      const place = written.indexOf(day);
      if (place < 0)
        return [{ subjectName: 'Saturday', holidayName: 'Saturday', isHoliday: true, examDate, ...noTimes }];
      return ids.slice(before(place), before(place + 1)).map((subjectId, hour) => {
        const [, startTime, endTime] = SHIFTS[hour % SHIFTS.length] ?? [];
        const full = fullMarks(exam, classId, subjectId);
        return {
          ...subjects.find((one) => one.subjectId === subjectId),
          ...full,
          startTime: startTime ?? null,
          endTime: endTime ?? null,
          isHoliday: false,
          holidayName: null,
          examDate,
        };
      });
    });
  }

  /** The papers of one class or of several. A day without papers is listed once for all of them. */
  function routine(exam: Exam | undefined, rooms: Partial<data.Student>[]) {
    // A field that is left out would get a made-up name (invent.mts).
    const nowhere = { className: null, sectionName: null };
    const all = exam ? rooms.map((room) => ({ room, own: papers(exam, room.classId ?? '') })) : [];
    const free = all[0]?.own.filter((one) => one.isHoliday).map((one) => ({ ...nowhere, ...one })) ?? [];
    const written = all.flatMap(({ room, own }) =>
      own.filter((one) => !one.isHoliday).map((one) => ({ ...nowhere, ...one, ...room })),
    );
    const schedules = [...written, ...free].sort((one, other) => one.examDate.localeCompare(other.examDate));
    // A teacher without classes gets an empty routine.
    return exam && (schedules.length || !rooms.length)
      ? {
          examRoutineId: `routine-${exam.examId}`,
          examType: exam.name,
          noticeDescription: 'Come fifteen minutes early, and bring your admit card.',
          holidayCount: free.length,
          startDate: exam.first,
          endDate: lastDay(exam),
          schedules,
        }
      : null;
  }

  const shiftsOf = (exam: Exam) =>
    exam.type === 'Terminal' && exam.classes.size
      ? SHIFTS.slice(0, 2).map(([name, startTime, endTime], index) => ({
          shiftId: `shift-${index + 1}`,
          examId: exam.examId,
          name,
          startTime,
          endTime,
          orderNumber: index + 1,
        }))
      : [];
  const symbolNumber = ({ generatedId, rollNumber }: data.Student) =>
    rollNumber === '3' ? null : `83${generatedId.slice(1, 3)}${generatedId.slice(-2)}`;

  const answers: Answers = {
    getStudentExaminations: listFor((exam, context) => exam.settings?.visibleToStudents && takesPart(exam, context)),
    getStudentExaminationsForParent: listFor(
      (exam, context) => exam.settings?.visibleToParents && takesPart(exam, context),
    ),
    getTeacherExaminations: listFor((exam) => exam.settings?.visibleToTeachers),
    getPrincipalExaminations: listFor(() => true),
    findExamsByYear: ({ year, classId }, context) => ({
      ...fine(),
      exams: ofYear(yearOf(year, context), context.today)
        .filter((exam) => !classId || exam.classes.has(classId))
        .map(record),
    }),
    findAllExams: ({ input: { academicYearId, page, limit } }, context) => {
      const found = ofYear(yearOf(academicYearId, context), context.today);
      return { ...fine(), exams: cut(found, page, limit).map(record), total: found.length };
    },
    getExamDeadline: ({ examId }, context) => {
      const exam = find(examId, context);
      return exam ? deadlineOf(exam) : null;
    },
    getExamRoutineForStudentClass: ({ examId }, context) => routine(find(examId, context), context.about.slice(0, 1)),
    getExamRoutineForPrincipal: ({ examId }, context) =>
      routine(
        find(examId, context),
        classes.map(({ classId, className }) => ({ classId, className })),
      ),
    getExamRoutineForTeacher: ({ examId }, context) =>
      routine(
        find(examId, context),
        taught(context).flatMap(({ classId, className, sections }) =>
          sections.map(({ sectionId, sectionName }) => ({ classId, className, sectionId, sectionName })),
        ),
      ),

    createExam: ({ input: { name, type, year, submissionDeadline } }, context) => {
      const there = ofYear(yearOf(year, context), context.today);
      if (there.some((one) => one.name === name)) return refused('There is an examination of that name already.');
      added.unshift({
        examId: `exam-new-${added.length + 1}`,
        year: yearOf(year, context),
        name,
        type,
        status: null,
        first: nextOpenDay(addDays(context.today, 14)),
        length: 6,
        submissionDeadline,
        resultV2Enabled: false,
        classes: new Map(),
        settings: null,
      });
      return fine('The examination has been created.');
    },
    findSubjectsByClassId: ({ classId }) => subjectsOf(classId),
    assignClass: ({ input: [{ examId, classId }] }, context) => {
      const exam = find(examId, context);
      if (!exam) return unknown;
      if (!exam.classes.has(classId)) exam.classes.set(classId, []);
      return fine('The class takes part now.');
    },
    assignSubject: ({ input }: { input: { examId: string; classId: string; subjectId: string }[] }, context) => {
      const { examId = '', classId = '' } = input[0] ?? {};
      const exam = find(examId, context);
      if (!exam) return unknown;
      if (!exam.classes.has(classId)) return refused('Assign the class first.');
      exam.classes.set(
        classId,
        input.map((one) => one.subjectId),
      );
      return fine();
    },
    assignMarks: ({ input: { examId, classId, marks: given } }, context) => {
      if (!find(examId, context)) return unknown;
      for (const one of given) marks.set(`${examId} ${classId} ${one.subjectId}`, one);
      return fine('The full marks have been saved.');
    },
    getExamSettings: ({ examId }, context) => {
      const settings = find(examId, context)?.settings;
      return settings
        ? { ...fine(), settings }
        : { ...refused('This examination has no settings yet.'), settings: null };
    },
    saveOrUpdateExamSettings: ({ input }, context) => {
      const exam = find(input.examId, context);
      if (!exam) return unknown;
      exam.settings = input;
      return fine('The settings have been saved.');
    },

    getExamShifts: ({ examId }, context) => {
      const exam = find(examId, context);
      return { ...fine(), shifts: exam ? shiftsOf(exam) : [] };
    },
    /** In each shift one section of every class has a room to itself, and one room stays free. */
    getSeatPlanByExamId: ({ examId, shiftId }, context) => {
      const exam = find(examId, context);
      const place = exam ? shiftsOf(exam).findIndex((one) => one.shiftId === shiftId) : -1;
      if (!exam || place < 0) return { ...fine(), seatPlan: null };
      const seated = [...exam.classes.keys()].map((classId) =>
        studentsIn({ classId, sectionId: data.sections[place]?.sectionId }),
      );
      const rooms = [...seated, []].map((here, index) => {
        const capacity = here.length > 20 ? 45 : 20;
        return {
          roomId: `room-${index + 1}`,
          name: `Room ${index + 1}`,
          capacity,
          remainingCapacity: capacity - here.length,
          students: here.map((one) => ({ ...one, symbolNumber: symbolNumber(one) })),
        };
      });
      const plan = { seatPlanId: `seats-${examId}-${shiftId}`, identifierType: 'symbolNumber' };
      return { ...fine(), seatPlan: { ...plan, examId, shiftId, year: String(exam.year), rooms } };
    },
    /** Each section has a room with one empty seat. The second room has no plan of its benches, and the last room has no students. */
    getSeatPlanWithArrangementsForTeacher: ({ examId }, context) => {
      const exam = find(examId, context);
      if (!exam || !shiftsOf(exam).length) return { ...refused('There is no seat plan yet.'), seatPlan: null };
      const seated = data.homerooms.filter((one) => exam.classes.has(one.classId)).map(studentsIn);
      const rooms = [...seated, []].map((here, place) => {
        const roomId = `room-${place + 1}`;
        const capacity = here.length + 2;
        const columns = here.length > 20 ? 6 : 4;
        const seats = Array.from({ length: capacity }, (_, seat) => ({
          roomSeatId: `${roomId}-${seat + 1}`,
          row: 1 + Math.floor(seat / columns),
          col: 1 + Math.floor((seat % columns) / 2),
          seatIndex: 1 + (seat % 2),
          student: here[seat - Number(seat > 4)] ?? null,
        })).map((one, seat) => (seat === 4 ? { ...one, student: null } : one));
        const arrangement = { roomArrangementId: `benches-${roomId}`, roomId, columns, studentsPerBench: 2, seats };
        return {
          roomId,
          name: `Room ${place + 1}`,
          capacity,
          remainingCapacity: capacity - here.length,
          students: here,
          arrangement: place === 1 ? null : arrangement,
        };
      });
      const plan = { seatPlanId: `seats-${examId}`, examId, examName: exam.name, year: String(exam.year) };
      return { ...fine(), seatPlan: { ...plan, rooms } };
    },
    getTeacherDutiesByExam: ({ input: { examId } }, context) => {
      const exam = find(examId, context);
      if (!exam || !shiftsOf(exam).length) return { ...fine(), teacherPlan: null };
      const duties = days(exam.first, lastDay(exam)).map((date, index) => ({
        id: `duty-${examId}-${index + 1}`,
        teacherId: teachers[index % teachers.length]?.teacherId,
        roomId: `room-${1 + (index % 5)}`,
        date,
        startTime: SHIFTS[0][1],
        endTime: SHIFTS[0][2],
        role: index ? null : 'Superintendent',
      }));
      return { ...fine(), teacherPlan: { id: `duties-${examId}`, year: String(exam.year), examId, duties } };
    },
    getAdmitCardList: ({ input: { examId } }, context) => {
      const exam = find(examId, context);
      const admitCards = students
        .filter((one) => exam?.classes.has(one.classId))
        .map((one) => {
          const admitCardId = `admit-${examId}-${one.studentId}`;
          return {
            admitCardId,
            examName: exam?.name,
            studentName: one.studentName,
            studentRollNumber: one.rollNumber === '7' ? null : one.rollNumber,
            symbolNumber: symbolNumber(one),
            className: one.className,
            sectionName: one.sectionName,
            status: printed.has(admitCardId) ? 'printed' : 'pending',
          };
        });
      return { ...fine(), admitCards };
    },
    /** The student with roll number 5 of each class gets no card, since the fee isn't paid. */
    printOrDownload: ({ admitCardId }) => {
      if (/-5$/.test(admitCardId)) return refused('The fee of this term has not been paid yet.');
      printed.add(admitCardId);
      return fine('The admit card is on its way to the school office.');
    },
  };
  return { answers, find, fullMarks, deadlineOf, lastDay };
}
/** The functions that marks.mts uses. */
export type Exams = ReturnType<typeof examinations>;
