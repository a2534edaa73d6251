/*
 * Runs the attendance list against handlers that answer each GraphQL operation by name, and checks
 * what the rows show and which requests were sent. The handlers share `stored`, which is filled
 * afresh before each test: the save handler writes to it and the register handler reads from it,
 * so a reload shows what was saved. Tests that need a slow, refused or lost answer replace single
 * handlers and release slow ones by hand.
 */
import '@/common/classes/testing';
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { later, open, press, said, setNow, settled } from '@/common/classes/testing';
import { NO_ANSWER } from '@/data/send';
import { StudentAttendanceList } from './StudentAttendanceList';
import { studentList } from './testing';

// Jest moves this call above the imports, so the components already load with the mocked router.
jest.mock('expo-router', () => ({ router: { push: jest.fn() } }));

const STUDENTS = 'GetStudents';
const REGISTER = 'GetStudentsAttendance';
const COUNTS = 'GetDaywiseAttendanceAnalytics';
const SAVE = 'UpdateIndividualAttendance';
const today = '2025-06-02';

type Stored = { attendanceId: string; attendanceDate: string | null; status: string };
/** The records that the school has of each student. A saved mark replaces them. */
let stored: Record<string, Stored[]>;

/**
 * Built at each call, so that a request after a save sees the new records.
 */
const registerOf = () => ({
  getStudentsAttendance: {
    success: true,
    data: Object.entries(stored).map(([studentId, attendance]) => ({
      studentId,
      studentGeneratedId: null,
      studentFirstName: null,
      studentLastName: null,
      studentRollNumber: null,
      studentClassId: null,
      studentSectionId: null,
      studentGroupId: null,
      attendance: attendance.map((record) => ({ studentId, ...record })),
    })),
    pagination: null,
  },
});
/**
 * The mutation carries its input as JSON text, which has to be parsed first. The new id begins
 * with "new-", which lets a test tell whether the list has read the register again since the save.
 */
const save = ({ input }: Record<string, unknown>) => {
  const { studentId, date, status } = JSON.parse(String(input));
  stored[studentId] = [{ attendanceId: `new-${studentId}`, attendanceDate: date, status }];
  return { updateIndividualAttendance: { success: true, message: null } };
};
const sections = { a: ['A1', 'A2'], b: ['B1'], c: [] };

/**
 * The handlers of a test are spread last and so replace the usual ones of the same name.
 */
const openList = (server: Parameters<typeof open>[1] = {}) =>
  open(<StudentAttendanceList />, {
    GetClassList: () => ({
      classrooms: Object.keys(sections).map((classId) => ({
        classId,
        className: `Class ${classId}`,
        sectionIds: [],
        subjectIds: [],
      })),
    }),
    GetSectionList: ({ classId }) => ({
      sectionsByClassId: sections[classId as 'a'].map((name) => ({ sectionId: name, sectionName: name })),
    }),
    GetGroupList: () => ({ groupsByClassId: [] }),
    // Gives both students whatever the filters are, so Asha is row 0 and Bina row 1 in each class.
    [STUDENTS]: () =>
      studentList(
        { studentId: 'asha', firstName: 'Asha', lastName: 'Rai' },
        { studentId: 'bina', firstName: 'Bina', lastName: 'Rai' },
      ),
    [REGISTER]: registerOf,
    [COUNTS]: () => ({
      getDaywiseAttendanceAnalytics: {
        success: true,
        message: null,
        stats: { totalStudents: 2, totalPresent: 1, totalAbsent: 0, totalLate: 0, totalUnmarked: 1 },
      },
    }),
    [SAVE]: save,
    ...server,
  });
async function choose(filter: string, option: string) {
  await press(filter);
  await press(option, 'radio');
}
/** The chosen mark of each row, or "Saving" while a mark of that row is being sent. */
const marks = () => {
  // Each row has three buttons, so row 1 owns the buttons 3 to 5. Without a class there are no
  // buttons and this throws, which is why the tests call it within `waitFor` after choosing a
  // class.
  const buttons = screen.getAllByRole('button', { name: /^(Present|Absent|Late): / });
  return [0, 1].map((row) => {
    const own = buttons.slice(row * 3, row * 3 + 3).map((button) => button.props);
    // Must come before the look at the selected button, since a row that is saving still has its
    // old mark selected.
    if (own.some((one) => one.accessibilityState.busy)) return 'Saving';
    // The label "Late: Asha Rai" gives "Late". A row without a selected button gives an empty
    // text.
    return own.find((one) => one.accessibilityState.selected)?.accessibilityLabel.split(':')[0] ?? '';
  });
};
const mark = (name: string, row: number) =>
  fireEvent.press(screen.getAllByRole('button', { name: new RegExp(`^${name}: `) })[row] as never);
const inputs = (requests: Record<string, unknown>[]) => requests.map(({ input }) => input);

beforeEach(() => {
  // This is 09:45 in Kathmandu, so the day is the same there as in UTC.
  setNow(`${today}T04:00:00Z`);
  // Asha has a record of yesterday only, so she has no mark today. Bina's second record is from
  // 20:00 UTC on 1 June, which is 01:45 on 2 June in Kathmandu, and so it counts as today's.
  stored = {
    asha: [{ attendanceId: 'old', attendanceDate: '2025-06-01', status: 'absent' }],
    bina: [
      { attendanceId: 'r1', attendanceDate: '2025-06-01', status: 'absent' },
      { attendanceId: 'r2', attendanceDate: '2025-06-01T20:00:00Z', status: 'present' },
    ],
  };
});

test('only the record of today is shown and changed, and two students can be marked at once', async () => {
  // Holds back the save for Asha alone, so that Bina's can finish first.
  const slow = later(null);
  const { asked } = await openList({
    [SAVE]: async (variables) => {
      if (String(variables.input).includes('asha')) await slow.promise;
      return save(variables);
    },
  });
  await screen.findByText('Asha Rai');
  expect(screen.getAllByText('Select a class above to mark attendance.')).toHaveLength(2);
  // Without a class the register isn't asked for at all, while the counts are asked for the whole
  // school, with null for each part of the room.
  expect([asked(REGISTER), asked(COUNTS)]).toEqual([
    [],
    [{ date: today, classId: null, sectionId: null, groupId: null }],
  ]);

  await choose('Class', 'Class a');
  await waitFor(() => expect(marks()).toEqual(['', 'Present']));
  await mark('Late', 0);
  await mark('Absent', 1);
  await settled();
  // Asha's id is empty because yesterday's record must not be changed. Bina's is that of today's
  // record, not of the older one.
  expect(inputs(asked(SAVE))).toEqual([
    `{"attendanceId":"","studentId":"asha","date":"${today}","status":"late"}`,
    `{"attendanceId":"r2","studentId":"bina","date":"${today}","status":"absent"}`,
  ]);
  await waitFor(() => expect(marks()).toEqual(['Saving', 'Absent']));
  await act(async () => slow.come());
  await waitFor(() => expect(marks()).toEqual(['Late', 'Absent']));
  expect(said).toEqual(Array(2).fill('Attendance updated: Request completed.'));

  await mark('Present', 0);
  // The cache got Asha's first mark with the empty id it was sent with, so this id can only come
  // from the register that was loaded after the save.
  await waitFor(() => expect(inputs(asked(SAVE)).at(-1)).toContain('"attendanceId":"new-asha"'));
});

test('a student can not be marked again while a mark is being sent, even if another class was shown since', async () => {
  const slow = later(null);
  await openList({ [SAVE]: (variables) => slow.promise.then(() => save(variables)) });
  await choose('Class', 'Class a');
  await waitFor(() => expect(marks()).toEqual(['', 'Present']));
  await mark('Late', 0);
  // Goes away and back while the save is still open. A state kept within the row would be lost
  // here.
  await choose('Class', 'Class b');
  await choose('Class', 'Class a');
  await waitFor(() => expect(marks()).toEqual(['Saving', 'Present']));
  await act(async () => slow.come());
  await waitFor(() => expect(marks()).toEqual(['Late', 'Present']));
});

test('the students stay on the screen while a register that was refused is asked for again', async () => {
  const refusal = new Error('Not allowed');
  const slow = later(refusal);
  let answer: Error | Promise<Error> = refusal;
  const { asked } = await openList({ [REGISTER]: () => answer });
  await choose('Class', 'Class a');
  await waitFor(() => expect(marks()).toEqual(['', '']));
  // From here on the register stays open until `slow` is released, so the row can be seen between
  // the save and the end of the reload.
  answer = slow.promise;
  await mark('Late', 1);
  await waitFor(() => expect(asked(REGISTER)).toHaveLength(2));
  // Bina's save has already succeeded, but her row stays busy until the reload has ended, even
  // though that ends in a refusal.
  expect(marks()).toEqual(['', 'Saving']);
  await act(async () => slow.come());
  await waitFor(() => expect(marks()).toEqual(['', '']));
});

test('a saved mark is shown even if the register can not be loaded again', async () => {
  let dead = false;
  await openList({
    [REGISTER]: () => (dead ? new TypeError('Network request failed') : registerOf()),
    [SAVE]: (variables) => {
      // Cuts off the register from the moment of the save, so the new mark can reach the row only
      // through the cache.
      dead = true;
      return save(variables);
    },
  });
  await choose('Class', 'Class a');
  await waitFor(() => expect(marks()).toEqual(['', 'Present']));
  await mark('Late', 1);
  await waitFor(() => expect(marks()).toEqual(['', 'Late']));
  expect(said).toEqual(['Attendance updated: Request completed.']);
});

// In each case nothing is stored, so the register that is loaded afterwards still has "Present"
// for Bina.
test.each<[string, object, string]>([
  ['refused', { updateIndividualAttendance: { success: false, message: 'Locked' } }, 'Update failed: Locked'],
  ['refused', { updateIndividualAttendance: { success: false, message: null } }, 'Update failed: Request completed.'],
  ['lost', new Error(''), `Not confirmed: ${NO_ANSWER}`],
])('a message tells that a mark was %s, and the row shows the old one', async (_, answer, words) => {
  await openList({ [SAVE]: () => answer });
  await choose('Class', 'Class a');
  await waitFor(() => expect(marks()).toEqual(['', 'Present']));
  await mark('Late', 1);
  await waitFor(() => expect(said).toEqual([words]));
  await waitFor(() => expect(marks()).toEqual(['', 'Present']));
});

test('a mark whose answer got lost is shown if the school has it', async () => {
  await openList({
    [SAVE]: (variables) => {
      // Stores the mark before failing, as when only the answer gets lost on its way. The message
      // remains unsure, and the reload brings the mark to the row.
      save(variables);
      return new TypeError('Network request failed');
    },
  });
  await choose('Class', 'Class a');
  await waitFor(() => expect(marks()).toEqual(['', 'Present']));
  await mark('Absent', 0);
  await waitFor(() => expect(marks()).toEqual(['Absent', 'Present']));
  expect(said).toEqual([`Not confirmed: ${NO_ANSWER}`]);
});

test('a new class is shown without the section of the last one, and the search waits for a pause in the typing', async () => {
  const { asked, cache } = await openList();
  await choose('Class', 'Class a');
  // The sections load after the class is chosen, and the filter can't be pressed before that.
  await waitFor(() =>
    expect(screen.getByRole('button', { name: 'Section' }).props.accessibilityState.disabled).toBe(false),
  );
  await choose('Section', 'A2');
  await choose('Class', 'Class b');
  await fireEvent.changeText(screen.getByLabelText('Search students'), ' as');
  // 900 ms is less than the pause of 1000 ms, so " as" is never searched for. The 1100 ms further
  // down exceed it, and "asha" is sent without its spaces.
  await act(() => jest.advanceTimersByTimeAsync(900));
  await fireEvent.changeText(screen.getByLabelText('Search students'), ' asha ');
  await act(() => jest.advanceTimersByTimeAsync(1100));
  expect(asked(STUDENTS).map(({ filters, searchQuery }) => [filters, searchQuery])).toEqual([
    [{}, ''],
    [{ class: 'a' }, ''],
    [{ class: 'a', section: 'A2' }, ''],
    [{ class: 'b' }, ''],
    [{ class: 'b' }, 'asha'],
  ]);
  // The answers aren't kept in the cache: a copy of the whole school for each search would soon fill the phone.
  expect(JSON.stringify(cache.extract())).not.toContain('Asha');
  // The search adds no request here, since the register depends on the room and the day but not on
  // the text.
  expect(asked(REGISTER).map(({ classId, sectionId }) => [classId, sectionId])).toEqual([
    ['a', null],
    ['a', 'A2'],
    ['b', null],
  ]);
});
