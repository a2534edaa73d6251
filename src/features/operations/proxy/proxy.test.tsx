/*
 * Runs the whole screen against a set of fake answers, one function per operation name, and checks
 * what the user sees, which messages were told and which requests went out. The answer functions
 * read local variables such as `given`, `down` and `status` at the moment of the call, so a test
 * changes what the server knows by assigning to them, and the screen learns of it with its next
 * request. The calls of `asked` return the variables that were sent under an operation name, which
 * proves that something was sent once or not at all.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { later, open, press, said, setNow } from '@/common/classes/testing';
import { ProxyClassesScreen } from './ProxyClassesScreen';

jest.mock('expo-router', () => ({ router: {} }));

const DAY = 'GetProxyClassesForDate';
const PERIODS = 'GetTeacherClassPeriodsForDate';
const MONTH = 'GetProxyClassMonthlySummary';
const ASSIGN = 'AdminAssignClassPeriodTeacher';

const names = 'date routineId periodName className sectionName scheduledTeacherId scheduledTeacherName actualTeacherId';
const more = 'actualTeacherName canSubmit currentState startTime endTime';
/**
 * Builds an object in which each of these names has the value null, as in { date: null, routineId:
 * null, … }. The periods below start from it and fill in what the tests look at.
 */
const empty = Object.fromEntries(`${names} ${more}`.split(' ').map((name) => [name, null]));
/**
 * The id defaults to the status, so exchange('pending') also has the id 'pending'. The approval
 * test relies on this when it checks which request was approved.
 */
const exchange = (status: string, exchangeId: string | null = status) => ({
  exchangeId,
  status,
  fromTeacherId: 'sita',
  fromTeacherName: 'Sita',
  toTeacherId: 'hari',
  toTeacherName: 'Hari',
  reason: null,
  rejectionReason: null,
});
/**
 * The subject name also serves as the id of the period and of the subject, which is why the
 * expected input further down has 'Maths' in both places. Without `given` the period has no
 * substitute.
 */
const period = (subjectName: string, given: object | null = null) => ({
  ...empty,
  periodId: subjectName,
  classId: 'c8',
  sectionId: 'a',
  subjectId: subjectName,
  subjectName,
  exchange: given,
});
const listed = (periods: object[]) => ({ success: true, message: null, periods });
const verdict = (success: boolean, message: string) => ({ success, message, exchangeRequestId: null });
const teachers = {
  SearchTeachersForProxy: () => ({
    searchTeachersForProxy: {
      totalCount: 3,
      teachers: ['Sita', 'Hari', 'Mina'].map((fullName) => ({
        personalInfoId: fullName.toLowerCase(),
        fullName,
        profilePicture: null,
        department: null,
      })),
    },
  }),
};

// It is 2 June, 00:15, in Kathmandu, and still 1 June in UTC.
beforeEach(() => setNow('2025-06-01T18:30:00Z'));

test('a class gets one substitute, even when another teacher is tapped while the first choice is being sent', async () => {
  let given: object | null = null;
  let down = true;
  // The answer is held back until come() is called, which leaves the test time to tap a second
  // teacher while the first request is still under way.
  let answer = later({ adminAssignClassPeriodTeacher: verdict(false, 'Hari is ill.') });
  const { asked } = await open(<ProxyClassesScreen />, {
    ...teachers,
    [DAY]: () => ({ getProxyClassesForDate: listed([]) }),
    // A TypeError stands for a lost connection here. `given` is read with each call, so a later
    // load can show the substitute that was assigned in between.
    [PERIODS]: () => (down ? new TypeError() : { getTeacherClassPeriodsForDate: listed([period('Maths', given)]) }),
    [ASSIGN]: () => answer.promise,
  });
  await screen.findByText('No proxy classes recorded for this date.');
  await press('Assign Proxy for Absent Teacher');
  await press('Choose absent teacher');
  await screen.findByText('Sita');
  await press('Sita');
  await screen.findByText('No connection. Please check the internet and try again.');
  // A failed load must not be shown as a teacher without periods, since the user would then think
  // that nothing needs a substitute.
  expect(screen.queryByText('No periods scheduled for this teacher on this date.')).toBeNull();
  down = false;
  await press('Try Again');
  await screen.findByText('Maths');

  await press(/^Assign Proxy: Maths/);
  await screen.findByText('Hari');
  expect(screen.queryByRole('button', { name: 'Sita' })).toBeTruthy();
  // Both buttons are looked up before the first press. The second press therefore reaches a button
  // that was on the screen before the sending began, as with two quick taps.
  const [hari, mina] = ['Hari', 'Mina'].map((name) => screen.getByRole('button', { name }));
  await fireEvent.press(hari as never);
  await fireEvent.press(mina as never);
  await act(async () => answer.come());
  await waitFor(() => expect(said).toEqual(['Error: Hari is ill.']));
  // The date is 2 June, the day in Kathmandu, although the clock of the test is still at 1 June in
  // UTC. A date taken from UTC would fail here.
  const input = { date: '2025-06-02', periodId: 'Maths', classId: 'c8', sectionId: 'a', subjectId: 'Maths' };
  // One entry, with Hari as the substitute: the tap on Mina sent nothing.
  expect(asked(ASSIGN)).toEqual([{ input: { ...input, fromTeacherId: 'sita', toTeacherId: 'hari' } }]);

  // The sheet is still open, so another teacher can be chosen.
  answer = later({ adminAssignClassPeriodTeacher: verdict(true, 'Mina takes the class.') });
  await press('Mina');
  // Set before the answer comes, so that the reload after the success already finds the
  // substitute. The screen shows Hari because it takes the name from this reloaded period, not
  // from the teacher that was tapped.
  given = exchange('approved');
  await act(async () => answer.come());
  await screen.findByText('Proxy: Hari (approved)');
  expect(said.at(-1)).toBe('Proxy Assigned: Mina takes the class.');
  expect(screen.queryByText('Choose Proxy Teacher')).toBeNull();
  expect(asked(DAY)).toHaveLength(3);
});

test('a class that has got a substitute in the meantime keeps that one', async () => {
  let given: object | null = null;
  const { asked } = await open(<ProxyClassesScreen />, {
    ...teachers,
    [DAY]: () => ({ getProxyClassesForDate: listed([]) }),
    [PERIODS]: () => ({ getTeacherClassPeriodsForDate: listed([period('Maths', given)]) }),
  });
  await press('Assign Proxy for Absent Teacher');
  await press('Choose absent teacher');
  await press('Sita');
  await press(/^Assign Proxy: Maths/);
  await screen.findByText('Mina');
  // The teachers are already on the screen when the period gets its substitute, so the screen
  // still offers a choice that is out of date. It can find this out only by asking the server
  // again before it sends.
  given = exchange('approved');
  await press('Mina');
  await screen.findByText('Proxy: Hari (approved)');
  expect(said).toEqual([expect.stringMatching(/^Error: This has changed/)]);
  expect(screen.queryByText('Choose Proxy Teacher')).toBeNull();
  // The check has to come before the assignment: an assignment that was sent and then refused
  // would leave an entry here.
  expect(asked(ASSIGN)).toEqual([]);
});

test('only a pending request can be approved or rejected, and only once', async () => {
  // The approval below changes this, so the reloaded list has an approved request in place of the
  // pending one.
  let status = 'pending';
  const { asked } = await open(<ProxyClassesScreen />, {
    [DAY]: () => ({
      getProxyClassesForDate: listed([
        period('Maths', exchange(status)),
        period('Nepali', exchange('rejected')),
        period('English', exchange('withdrawn')),
        period('Science'),
      ]),
    }),
    ApproveClassPeriodExchange: () => {
      status = 'approved';
      return { approveClassPeriodExchange: verdict(true, 'Done.') };
    },
  });
  await screen.findByText('Pending');
  for (const word of ['Rejected', 'Withdrawn', '-']) screen.getByText(word);
  // getByRole fails when several elements match, so this line also proves that the rejected, the
  // withdrawn and the empty period have no such buttons. The first two entries are the same
  // Approve button, and all three are pressed without waiting for one another.
  const buttons = [/^Approve/, /^Approve/, /^Reject/].map((name) => screen.getByRole('button', { name }));
  await act(() => Promise.all(buttons.map((one) => fireEvent.press(one))));
  await screen.findByText('Approved');
  expect(said).toEqual(['Approved: Done.']);
  expect(asked('ApproveClassPeriodExchange')).toEqual([{ exchangeRequestId: 'pending' }]);
  // The press on Reject came while the approval was being sent, and must not lead to a second,
  // opposite decision.
  expect(asked('RejectClassPeriodExchange')).toEqual([]);
  expect(screen.queryByText('Approve')).toBeNull();
});

test('the month before January is December, and a month that failed to load shows no numbers', async () => {
  // In Kathmandu, 5 hours and 45 minutes ahead of UTC, this is 1 January 2025, 00:15. In UTC it is
  // still December 2024, so a month taken from UTC would be the wrong one.
  setNow('2024-12-31T18:30:00Z');
  // The name can be null. The list then shows the id instead, which is why the test looks for '2.
  // t-2'.
  const row = (teacherId: string, teacherName: string | null) => ({ teacherId, teacherName, proxyClassCount: 3 });
  const { asked } = await open(<ProxyClassesScreen />, {
    [DAY]: () => ({ getProxyClassesForDate: listed([]) }),
    [MONTH]: ({ month, year }) =>
      month === 12
        ? new TypeError()
        : {
            getProxyClassMonthlySummary: {
              success: true,
              message: null,
              month,
              year,
              totalProxyClasses: 6,
              teacherWise: [row('sita', 'Sita'), row('t-2', null)],
            },
          },
  });
  await press('Monthly Summary', 'tab');
  await screen.findByText('January 2025');
  await screen.findByText('2. t-2');
  await press('Previous month');
  await screen.findByText('December 2024');
  await screen.findByText('Something went wrong');
  // The total of January was on the screen a moment ago. It must not stay there under the heading
  // of December.
  expect(screen.queryByText('Total Proxy Classes')).toBeNull();
  // The step back from month 1 has to change the year as well: 1/2025 becomes 12/2024, not 0/2025
  // or 12/2025.
  expect(asked(MONTH)).toEqual([
    { month: 1, year: 2025 },
    { month: 12, year: 2024 },
  ]);
});
