/*
 * Tests the daily register of a class teacher: reading the stored marks, tapping through them,
 * saving, deleting, and changing the day. `openRegister` draws the screen with a server made of
 * plain functions, and a test overrides the operations that it cares about. Many tests keep the
 * stored marks in a variable that the roster reads at each request, so that a save, a deletion or
 * another person can change them between two loads. The clock and the chosen day are reset before
 * each test. `rows` gives what the teacher sees, `sent` what the server gets, and `said` the
 * messages.
 */
import '@/common/classes/testing';
import { act, screen, waitFor } from '@testing-library/react-native';
import { AccessibilityInfo } from 'react-native';
import { answers, isDisabled, labels, later, open, press, said, setNow, year } from '@/common/classes/testing';
import { useAttendanceDateStore } from '@/core/day';
import { ClassTeacherAttendanceScreen } from './ClassTeacherAttendanceScreen';
import { DualStudentAttendance } from './DualStudentAttendance';

const ROSTER = 'GetStudentsAttendanceClassTeacherWise';
const SAVE = 'CreateBulkAttendance';
const NAMES = ['Asha', 'Bina', 'Chet', 'Dil', 'Esha'];

/** The ids of the students whose rows were drawn. */
const mockDrawn: string[] = [];
// Notes the id of a student each time a row calls the hook, which happens whenever the row is
// drawn, and otherwise leaves the module as it is. Jest moves this call to the top of the file and
// lets the factory use outside variables only if their names begin with "mock".
jest.mock('@/data/register', () => {
  const register = jest.requireActual('@/data/register');
  const useMark = (one: unknown, id: string) => {
    mockDrawn.push(id);
    return register.useMark(one, id);
  };
  return { ...register, useMark };
});

/**
 * A text is a stored mark and null a record without one. Undefined means that the student has no
 * record for the day.
 */
type Stored = string | null | undefined;
/**
 * The position in `marks` decides the student: the first is s0, Asha, with roll number 1. There
 * are five names, so a test can have up to five students.
 */
const rosterOf = (marks: Stored[], message: string | null = null) => ({
  getStudentsAttendanceClassTeacherWise: {
    success: true,
    message,
    data: marks.map((status, index) => ({
      studentId: `s${index}`,
      studentFirstName: NAMES[index],
      studentLastName: 'Rai',
      studentRollNumber: String(index + 1),
      studentClassId: 'c8',
      studentSectionId: 'a',
      studentGroupId: null,
      studentGeneratedId: `K${index}`,
      attendance:
        status === undefined ? [] : [{ attendanceId: `r${index}`, studentId: `s${index}`, attendanceDate: '', status }],
    })),
  },
});
/**
 * With null for the section, its name becomes null too, as for a class without sections.
 */
const assignment = (sectionId: string | null = 'a') => ({
  getMyClassTeacherAssignment: {
    success: true,
    message: null,
    data: {
      classId: 'c8',
      className: 'Class 8',
      sectionId,
      sectionName: sectionId && 'A',
      academicYearId: 'year-2082',
    },
  },
});
/**
 * The counts and the list of errors are independent of each other, so a test can let marks fail
 * without a reason.
 */
const outcome = (successCount: number, failedCount = 0, error?: string, message: string | null = null) => ({
  createBulkAttendance: {
    successCount,
    failedCount,
    message,
    errors: error ? [{ studentId: 's0', date: '', status: '', error }] : [],
  },
});

type Server = Parameters<typeof open>[1];
/**
 * `server` is spread last, so its answers replace the default ones. By default a save counts all
 * students as saved.
 */
const openRegister = (marks: Stored[], server: Server = {}) =>
  open(<ClassTeacherAttendanceScreen />, {
    GetMyClassTeacherAssignment: () => assignment(),
    [ROSTER]: () => rosterOf(marks),
    [SAVE]: () => outcome(marks.length),
    ...server,
  });
/**
 * Takes the labels of the students alone and drops the surname, which leaves texts such as "Asha,
 * Present".
 */
const rows = () => labels(/ Rai, /).map((label) => label.replace(' Rai', ''));
/**
 * The marks travel as a JSON text inside the variable `input`, so they are parsed before a
 * comparison.
 */
const sent = (variables: Record<string, unknown> | undefined) => JSON.parse(String(variables?.input));

/** The last line of a message, which names the register. */
const ROOM = 'Class 8 - Section A, Jestha 19, 2082';

// The chosen day lives in a store outside the screen. Without this reset, a day chosen in one test
// would still be chosen in the next.
beforeEach(() => {
  setNow('2025-06-02T04:00:00Z');
  useAttendanceDateStore.setState({ selectedDate: null, chosenOn: '' });
});

test('marks are read in all spellings of the server, and sent as codes', async () => {
  // The mark " P " has spaces and a capital. A student without a record reads "Absent", while
  // "n/a" reads "Not Marked".
  const { asked } = await openRegister([' P ', undefined, 'n/a', 'Late', 'Present']);
  await screen.findByText('Class 8 - Section A');
  expect(asked(ROSTER)).toEqual([{ date: '2025-06-02', academicYearId: 'year-2082', classId: 'c8', sectionId: 'a' }]);
  await waitFor(() =>
    expect(rows()).toEqual(['Asha, Present', 'Bina, Absent', 'Chet, Not Marked', 'Dil, Late', 'Esha, Present']),
  );
  expect(screen.getByRole('button', { name: /^Chet/ }).props.accessibilityValue.text).toBe('Roll No: 3');

  // One student who is "Not Marked" blocks the save. Bina, who has no record, doesn't block it and
  // is sent as absent.
  expect(isDisabled('Save attendance')).toBe(true);
  screen.getByText('1 student not marked');
  await press(/^Chet/);
  await press('Save attendance');
  await waitFor(() => expect(said).toEqual([`Saved: Attendance saved for 5 students.\n${ROOM}`]));
  const entry = (studentId: string, status: string) => ({
    studentId,
    date: '2025-06-02',
    status,
    academicYearId: 'year-2082',
  });
  // Compares the text itself, so the order of the students and of the fields within an entry
  // counts too.
  expect(asked(SAVE)[0]?.input).toBe(
    JSON.stringify([entry('s0', 'p'), entry('s1', 'a'), entry('s2', 'p'), entry('s3', 'l'), entry('s4', 'p')]),
  );
});

test('a first tap marks a student without a mark as present, and one who is stored as absent as late', async () => {
  const { asked } = await openRegister([undefined, 'absent', 'n/a']);
  await waitFor(() => expect(rows()).toEqual(['Asha, Absent', 'Bina, Absent', 'Chet, Not Marked']));
  // The taps go round through Present, Absent, Late and Not Marked. Asha has no record and so
  // starts with Present, though she reads "Absent" like Bina. Bina is stored as absent and goes on
  // to Late.
  for (const marks of [
    ['Present', 'Late', 'Present'],
    ['Absent', 'Not Marked', 'Absent'],
    ['Late', 'Present', 'Late'],
  ]) {
    for (const name of ['Asha', 'Bina', 'Chet']) await press(new RegExp(`^${name}`));
    expect(rows()).toEqual([`Asha, ${marks[0]}`, `Bina, ${marks[1]}`, `Chet, ${marks[2]}`]);
  }
  await press('Save attendance');
  await waitFor(() => expect(asked(SAVE)).toHaveLength(1));
  expect(sent(asked(SAVE)[0]).map((one: { status: string }) => one.status)).toEqual(['l', 'p', 'l']);
});

// The marks "excused" and "leave" both read "Absent" here. If they were sent back as they read, a
// save would turn them into absences that nobody has entered.
test('a mark that the register does not know is only replaced by one that the teacher gives', async () => {
  let stored = ['excused', 'leave'];
  const { asked } = await openRegister(stored, {
    [ROSTER]: () => rosterOf(stored),
    [SAVE]: () => {
      stored = ['l', 'leave'];
      return outcome(1);
    },
  });
  await waitFor(() => expect(rows()).toEqual(['Asha, Absent', 'Bina, Absent']));
  // No mark has been given by the teacher yet, so there is nothing to save.
  expect(isDisabled('Save attendance')).toBe(true);
  await press(/^Asha/);
  expect(AccessibilityInfo.announceForAccessibility).toHaveBeenLastCalledWith('Late');
  await press('Save attendance');
  await waitFor(() => expect(asked(SAVE)).toHaveLength(1));
  // Only Asha is in the request. Bina's "leave" stays as it is on the server.
  expect(sent(asked(SAVE)[0])).toMatchObject([{ studentId: 's0', status: 'l' }]);

  await press('Expand attendance filters and summary');
  // This counts as giving a mark to each student, even to Bina, whose row already read "Absent".
  // That is why "leave" is now replaced.
  await press('All Absent');
  screen.getByText('Not saved yet');
  await press('Save attendance');
  await waitFor(() => expect(asked(SAVE)).toHaveLength(2));
  expect(sent(asked(SAVE)[1])).toMatchObject([
    { studentId: 's0', status: 'a' },
    { studentId: 's1', status: 'a' },
  ]);
});

test('a day on which the teacher has marked nobody is saved only after a question', async () => {
  // The office has already marked the second student.
  const { asked } = await openRegister([undefined, 'late', undefined]);
  await screen.findByText('Not saved yet');
  // The question gets "no" for an answer, so nothing is sent. This stays set for the second save,
  // which would not go through if it asked again.
  answers.no = true;
  await press('Save attendance');
  // Asha and Chet are the two without a mark. Bina's "late" is stored and isn't counted.
  expect(said).toEqual(['Save without marking?: 2 students have no mark yet and will be saved as absent.']);
  expect(asked(SAVE)).toEqual([]);

  // While the panel is folded, this button stands above the students until each of them has a mark.
  await press('All Present');
  expect(labels(/^All/)).toEqual([]);
  await press('Save attendance');
  await waitFor(() => expect(said.at(-1)).toBe(`Saved: Attendance saved for 3 students.\n${ROOM}`));
  expect(sent(asked(SAVE)[0]).map((one: { status: string }) => one.status)).toEqual(['p', 'p', 'p']);
});

test('the calendar stays open when the list of students comes', async () => {
  // The students of June 2 are held back, and other days bring a different mark, so that the rows
  // show which day is on the screen.
  const slow = later(rosterOf(['present']));
  await openRegister([], { [ROSTER]: ({ date }) => (date === '2025-06-02' ? slow.promise : rosterOf(['absent'])) });
  await screen.findByText('Loading students…');
  await press('Expand attendance filters and summary');
  await press(/^Select Attendance Date/);
  await press('1 जेष्ठ 2082');
  // The list arrives while the calendar is open. If that closed the calendar, "Confirm" could not
  // be pressed below.
  await act(async () => slow.come());
  await waitFor(() => expect(rows()).toEqual(['Asha, Present']));
  await press('Confirm');
  await waitFor(() => expect(rows()).toEqual(['Asha, Absent']));
  const panel = screen.getByRole('button', { name: 'Expand attendance filters and summary' });
  // The summary has moved to the chosen day, Jestha 1, together with its counts.
  expect(panel.props.accessibilityValue.text).toBe('Class 8 - Section A, Jestha 1, 2082, 0 present, 1 absent, 0 late');
});

test('a tap redraws only its own row', async () => {
  await openRegister(['present', 'present', 'present']);
  await waitFor(() => expect(rows()).toHaveLength(3));
  // Forgets the rows drawn so far. The array is emptied and not replaced, since the mocked hook
  // keeps writing to this one.
  mockDrawn.length = 0;
  await press(/^Bina/);
  expect(mockDrawn).toEqual(['s1']);
});

// The columns are the story, the answer to the save, and the messages that follow. A save that is
// partly refused gives two messages, first the success and then the problems. Each message ends
// with the name of the register.
test.each([
  [
    'one mark refused',
    outcome(3, 1, 'Left the school'),
    ['Saved: Attendance saved for 3 students.', 'Partial save: 1 record(s) had issues.\nLeft the school'],
  ],
  ['all marks refused', outcome(0, 2), ['Partial save: 2 record(s) had issues.']],
  ['no mark saved', outcome(0), ['Not saved: No attendance records were saved.']],
  ['a reason from the server', outcome(0, 0, undefined, 'The day is closed.'), ['Not saved: The day is closed.']],
  ['an empty answer', { createBulkAttendance: null }, ['Error: Failed to save attendance.']],
  ['an error', new Error('The server is closed'), ['Error: The server is closed']],
])('a save that ends with %s says so and names its register, and the marks stay', async (_, answer, alerts) => {
  await openRegister([undefined], { [SAVE]: () => answer });
  await waitFor(() => expect(rows()).toEqual(['Asha, Absent']));
  await press(/^Asha/);
  await press('Save attendance');
  await waitFor(() => expect(said).toEqual(alerts.map((text) => `${text}\n${ROOM}`)));
  // The mark stays on the screen after each of these endings, so the teacher doesn't have to enter
  // it again.
  expect(rows()).toEqual(['Asha, Present']);
});

test('nothing can be saved for a day whose students have not loaded', async () => {
  const monday = later(rosterOf(['present']));
  const tuesday = later(rosterOf(['absent']));
  const { asked } = await openRegister([], {
    // June 2 and 3 each wait for a signal of their own, so the test decides which arrives first.
    // Any later day fails.
    [ROSTER]: ({ date }) =>
      date === '2025-06-02' ? monday.promise : date === '2025-06-03' ? tuesday.promise : new Error('Broken'),
  });
  await screen.findByText('Loading students…');
  // Noon in Kathmandu is 06:15 UTC, so the date is the same in both time zones.
  const choose = (day: string) =>
    act(async () => useAttendanceDateStore.getState().setSelectedDate(new Date(`${day}T12:00:00+05:45`)));
  await choose('2025-06-03');
  // The students of June 2 arrive when June 3 is already chosen. Neither they nor a save button
  // may appear, or marks would be saved for the wrong day.
  await act(async () => monday.come());
  expect([rows(), labels(/^Save/)]).toEqual([[], []]);
  await act(async () => tuesday.come());
  await waitFor(() => expect(rows()).toEqual(['Asha, Absent']));
  await press('Save attendance');
  await waitFor(() => expect(sent(asked(SAVE)[0])[0].date).toBe('2025-06-03'));

  await choose('2025-06-04');
  await screen.findByText('Error: Broken');
  expect(labels(/^Save/)).toEqual([]);
});

test('unsaved marks stay after a reload, whether it fails or brings other marks', async () => {
  let answer: object = rosterOf([undefined, undefined]);
  const { client } = await openRegister([], { [ROSTER]: () => answer });
  await waitFor(() => expect(rows()).toHaveLength(2));
  // The first tap gives Present and the second Absent. Asha reads as she did at the start, but now
  // the teacher has given her this mark.
  await press(/^Asha/);
  await press(/^Asha/);
  for (const next of [new Error('Broken'), rosterOf(['present', 'present'])]) {
    answer = next;
    await act(async () => void (await client.refetchQueries({ include: 'active' })));
    // Holds after the failed reload and after the one that stores "present" for both. Bina wasn't
    // touched, so she takes the mark from the server.
    expect(rows()[0]).toBe('Asha, Absent');
  }
  expect(rows()[1]).toBe('Bina, Present');
});

// In both cases the server stores Asha's mark and not Bina's. The first answer reports a refused
// mark, while in the second the count of 1 is the sole sign that one of the two is missing.
test.each([
  ['refused', outcome(1, 1, 'Left the school')],
  ['not counted', outcome(1)],
])('after a partial save the marks that were %s are still unsaved', async (_, answer) => {
  let stored: Stored[] = [undefined, undefined];
  await openRegister([], {
    [ROSTER]: () => rosterOf(stored),
    [SAVE]: () => {
      stored = ['present', undefined];
      return answer;
    },
  });
  await waitFor(() => expect(rows()).toHaveLength(2));
  await press(/^Asha/);
  await press(/^Bina/);
  await press('Save attendance');
  await waitFor(() => expect(said[0]).toMatch(/^Saved/));
  // Bina still reads "Present" although the reload brought no record for her, so her mark comes
  // from the register and not from the server.
  expect(rows()).toEqual(['Asha, Present', 'Bina, Present']);
  screen.getByText('Not saved yet');

  // The office now gives Bina the same mark that was not saved here. It still counts as a change by somebody else.
  stored = ['present', 'present'];
  await press(/^Bina/);
  await press(/^Bina/);
  await press('Save attendance');
  await waitFor(() => expect(said.at(-1)).toMatch(/^Not saved/));
});

test('unsaved marks can be brought back when the school has entered its next year meanwhile', async () => {
  await openRegister(['present', 'present']);
  await waitFor(() => expect(rows()).toHaveLength(2));
  await press(/^Bina/);
  // Closes the screen with Bina's mark unsaved. When it opens again, the rows show the stored
  // marks first, and the unsaved one waits behind "Bring back".
  await screen.unmount();
  // Changes the school year that the next screen will find. The assignment still says "year-2082".
  year.academicYearId = 'year-2083';
  const { asked } = await openRegister(['present', 'present']);
  await waitFor(() => expect(rows()).toEqual(['Asha, Present', 'Bina, Present']));
  await press('Bring back');
  expect(rows()).toEqual(['Asha, Present', 'Bina, Absent']);
  await press('Save attendance');
  await waitFor(() => expect(asked(SAVE)).toHaveLength(1));
  // The mark is sent with the year that holds now, not with the one in which it was given.
  expect(sent(asked(SAVE)[0])[1]).toMatchObject({ status: 'a', academicYearId: 'year-2083' });
});

test('a register that stands open at midnight turns to the new day, and says for which day marks are unsaved', async () => {
  // 18:05 UTC is 23:50 in Kathmandu, ten minutes before midnight.
  setNow('2025-06-02T18:05:00Z');
  const saved = later(outcome(2));
  const { asked } = await openRegister(['present', 'present'], { [SAVE]: () => saved.promise });
  await waitFor(() => expect(rows()).toHaveLength(2));
  // Lets time pass, a whole day by default, so the clock stands at 23:50 again. The rows must show
  // the stored marks afterwards, which also proves that a tap of the day before is gone.
  const pass = async (time = 86_400_000) => {
    await act(async () => jest.advanceTimersByTime(time));
    await waitFor(() => expect(rows()).toEqual(['Asha, Present', 'Bina, Present']));
  };
  // Nothing was changed on the first day, so it ends without a message.
  await pass();
  expect(said).toEqual([]);
  await press(/^Bina/);
  await pass();
  // The change was made on June 3, which is Jestha 20. The message names that day and not the one
  // that has begun.
  expect(said).toEqual(['A new school day has begun: 1 change was left unsaved\nClass 8 - Section A, Jestha 20, 2082']);
  expect(asked(ROSTER).map(({ date }) => date)).toEqual(['2025-06-02', '2025-06-03', '2025-06-04']);

  // Marks that are being saved at midnight are not called unsaved.
  await pass(595_000);
  await press(/^Bina/);
  await press('Save attendance');
  await waitFor(() => expect(asked(SAVE)).toHaveLength(1));
  // The 595 seconds brought the clock to 23:59:55, and these ten take it past midnight while the
  // answer to the save is still missing.
  await pass(10_000);
  expect(said).toHaveLength(1);
  await act(async () => saved.come());
  // The answer comes on the next day but is reported for Jestha 21, the day for which the marks
  // were sent.
  await waitFor(() => expect(said.slice(1)).toEqual([expect.stringMatching(/^Saved: .*\n.*Jestha 21, 2082$/)]));
});

test('marks that somebody else has saved meanwhile are shown before they can be replaced', async () => {
  let stored: Stored[] = ['present', 'present', 'present'];
  const { asked } = await openRegister([], { [ROSTER]: () => rosterOf(stored) });
  await waitFor(() => expect(rows()).toHaveLength(3));
  await press(/^Asha/);
  await press(/^Chet/);
  // Another person changes all three marks. Chet's becomes "absent", the same as the mark tapped
  // here.
  stored = ['late', 'late', 'absent'];
  await press('Save attendance');
  await waitFor(() => expect(said).toEqual([expect.stringMatching(/^Not saved: Somebody else/)]));
  await waitFor(() => expect(rows()).toEqual(['Asha, Late', 'Bina, Late', 'Chet, Absent']));
  expect(asked(SAVE)).toEqual([]);

  // Asha's mark is the one change that is left. Chet's is already stored in the same way, so there
  // is nothing to bring back for him.
  screen.getByText('1 change was left unsaved');
  await press('Bring back');
  await press('Save attendance');
  await waitFor(() => expect(asked(SAVE)).toHaveLength(1));
  // The restored mark replaces Asha's "late", while Bina keeps the "late" that the other person
  // has entered.
  expect(sent(asked(SAVE)[0]).map((one: { status: string }) => one.status)).toEqual(['a', 'l', 'a']);
});

test('an absence that the office has stored meanwhile is noticed, though students without a mark also read "Absent"', async () => {
  let stored: Stored[] = [undefined, undefined];
  const { asked } = await openRegister([], { [ROSTER]: () => rosterOf(stored) });
  await waitFor(() => expect(rows()).toEqual(['Asha, Absent', 'Bina, Absent']));
  await press('All Present');
  // What is stored for Asha changes from no record to "absent". The word in her row would be the
  // same for both, so the comparison has to use what is stored and not what is shown.
  stored = ['absent', undefined];
  await press('Save attendance');
  await waitFor(() => expect(said).toEqual([expect.stringMatching(/^Not saved: Somebody else/)]));
  // Asha takes the stored mark. Nothing has changed for Bina on the server, so her unsaved
  // "Present" stays.
  await waitFor(() => expect(rows()).toEqual(['Asha, Absent', 'Bina, Present']));
  expect(asked(SAVE)).toEqual([]);
});

test.each([
  ['save', [undefined], 'Saved', ['Asha, Present']],
  ['delete', ['present'], 'Not taken yet', ['Asha, Absent']],
] as const)('a %s is shown even if the list can not be loaded again', async (change, stored, state, students) => {
  // The roster works once and fails from the save or the deletion onwards. The screen therefore
  // has to show the result from what it knows itself.
  let answer: object = rosterOf([...stored]);
  await openRegister([], {
    [ROSTER]: () => answer,
    [SAVE]: () => {
      answer = new Error('Broken');
      return outcome(1);
    },
    DeleteDayAttendanceForTeacher: () => {
      answer = new Error('Broken');
      return { deleteDayAttendanceForTeacher: { success: true, message: null, deletedCount: 1 } };
    },
  });
  await waitFor(() => expect(rows()).toHaveLength(1));
  if (change === 'save') await press(/^Asha/);
  await press(`${change === 'save' ? 'Save' : 'Delete'} attendance`);
  await screen.findByText(state);
  expect([rows(), labels(/^Delete/)]).toEqual([students, []]);
});

test.each([
  ['', { deleteDayAttendanceForTeacher: { success: true, message: null, deletedCount: 2 } }],
  [' also when the answer gets lost', new TypeError('Network request failed')],
])('a recorded day can be deleted, after a question%s', async (_, answer) => {
  const stored: Stored[] = ['present', 'late'];
  const { asked } = await openRegister([], {
    [ROSTER]: () => rosterOf(stored),
    DeleteDayAttendanceForTeacher: () => {
      // The records are removed in both cases, also when the answer is an error such as a lost
      // connection gives.
      stored.fill(undefined);
      return answer;
    },
  });
  await waitFor(() => expect(rows()).toHaveLength(2));
  // Leaves an unsaved mark behind, which must not show up again after the records are deleted.
  await press(/^Bina/);
  answers.no = true;
  await press('Delete attendance');
  expect([said, asked('DeleteDayAttendanceForTeacher')]).toEqual([
    ['Delete Attendance: Delete all records for Jestha 19, 2082?'],
    [],
  ]);
  answers.no = false;
  await press('Delete attendance');
  await waitFor(() => expect(rows()).toEqual(['Asha, Absent', 'Bina, Absent']));
  // The count of 2 is also told when the answer is lost, so it can't depend on the answer alone.
  // The request carries the day and no class.
  expect([said.at(-1), asked('DeleteDayAttendanceForTeacher')]).toEqual([
    'Deleted: 2 record(s) deleted.',
    [{ date: '2025-06-02' }],
  ]);
  expect(labels(/^Delete/)).toEqual([]);
});

test('a class without sections, without students, and no class at all', async () => {
  const { asked } = await openRegister([], { GetMyClassTeacherAssignment: () => assignment(null) });
  await screen.findByText('No students found for this class.');
  screen.getByText('Class 8');
  // A missing section is left out and not sent as null. `toEqual` passes over undefined fields,
  // but null would make it fail.
  expect(asked(ROSTER)).toEqual([{ date: '2025-06-02', academicYearId: 'year-2082', classId: 'c8' }]);

  // The answer reads this at each request, so "Try Again" can bring the class after the refusal.
  let refused = true;
  const without = { getMyClassTeacherAssignment: { success: false, message: 'You are no class teacher.', data: null } };
  const other = await openRegister([], {
    GetMyClassTeacherAssignment: () => (refused ? without : assignment()),
  });
  await screen.findByText('You are no class teacher.');
  // As long as no class is known, the students aren't asked for.
  expect(other.asked(ROSTER)).toEqual([]);
  refused = false;
  await press('Try Again');
  await screen.findByText('Class 8 - Section A');
});

test.each([ClassTeacherAttendanceScreen, DualStudentAttendance])(
  'an academic year that could not be loaded can be asked for again',
  async (Screen) => {
    // The screens find the year in this shared object, so it is changed in place and before they
    // open.
    Object.assign(year, { academicYearId: '', error: new Error('The years are lost.') });
    await open(<Screen />);
    screen.getByText('The years are lost.');
    await press('Try Again');
    expect(year.refetch).toHaveBeenCalled();
  },
);
