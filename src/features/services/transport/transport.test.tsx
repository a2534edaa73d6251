/*
 * Drives the staff, principal and parent transport screens with presses, passing time and prepared
 * answers of the school, and checks what they show, send and say. `school` builds the answers by
 * operation name, and a test replaces some of them to lose, refuse or delay one. `open` puts a
 * screen on these answers, and its `asked` lists what was sent for an operation. `settled` and
 * `pass` let answers and timers through before the checks. The driver's running journey outlives
 * the screen, so staff tests also unmount it and open it again to see what was kept.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { later, open, press, said, setNow, settled } from '@/common/classes/testing';
import { positionFix } from '@/core/positionFix';
import { NO_ANSWER } from '@/data/send';
import { nextSignIn } from '@/data/signIn';
import { onDialog } from '@/ui/testing';
import { ParentTransportScreen } from './ParentTransportScreen';
import { PrincipalTransportScreen } from './PrincipalTransportScreen';
import { StaffTransportScreen } from './StaffTransportScreen';

// Jest lifts this call above the imports, so the screens get the mock too. It gives no position by
// itself; `beforeEach` sets the usual one.
jest.mock('@/core/positionFix', () => ({ positionFix: jest.fn() }));
/**
 * Counts the holders that keep the phone awake: up with `stayAwake`, down when its release
 * function runs. The name must begin with `mock`, since Jest lets a lifted factory use outside
 * variables only with that prefix.
 */
let mockAwake = 0;
jest.mock('@/platform/awake', () => ({
  stayAwake() {
    mockAwake++;
    return () => mockAwake--;
  },
}));

const fix = { latitude: 27.7, longitude: 85.3, accuracy: 12 };
/**
 * Serves both as a child in a journey and as the school's answer to a mark. The name is the id as
 * well, so a test can find a child's radio by the same word that it sends.
 */
const rider = (studentId: string, status = 'PENDING') => ({
  journeyStudentId: `on ${studentId}`,
  journeyId: 'j1',
  studentId,
  studentName: studentId,
  className: '8',
  pickupPoint: 'Tinkune',
  dropPoint: null,
  pickupTime: '07:10 AM',
  dropTime: '04:20 PM',
  status,
  markedAt: null,
  note: null,
});
const route = (routeId: string) => ({
  assignmentId: routeId,
  routeId,
  routeName: null,
  staffId: 's1',
  status: 'ACTIVE',
});
/**
 * A new object for each test, so that replacing an answer in one test doesn't reach the next. The
 * wide return types let a test put an error or a promise in the place of an answer.
 */
const school = () => ({
  GetMyTransportRoutes: () => ({ getMyTransportRoutes: ['r1', 'r2'].map(route) }),
  GetLiveTransportJourneys: (): object => ({ getLiveTransportJourneys: [] }),
  StartTransportJourney: (): object | Promise<object> => ({
    startTransportJourney: {
      journeyId: 'j1',
      routeId: 'r1',
      routeName: null,
      staffId: 's1',
      direction: 'PICKUP',
      status: 'STARTED',
      startedAt: null,
      latestLocation: null,
      students: [rider('Asha'), rider('Bina')],
    },
  }),
  UpdateTransportJourneyLocation: () => ({ updateTransportJourneyLocation: { journeyId: 'j1', latestLocation: null } }),
  // Gives back the child and the status that were sent, so a mark counts as saved exactly as the
  // driver chose it.
  MarkTransportStudent: (sent: { input?: { studentId?: string; status?: string } }): object | Error => ({
    markTransportStudent: rider(sent.input?.studentId ?? '', sent.input?.status),
  }),
  CompleteTransportJourney: () => ({
    completeTransportJourney: { journeyId: 'j1', status: 'COMPLETED', completedAt: null },
  }),
});
/**
 * The async form lets promise callbacks run between the timers. A tick that awaits a position can
 * therefore finish and send it before the next tick is due.
 */
const pass = (seconds: number) => act(() => jest.advanceTimersByTimeAsync(seconds * 1000));
const mark = (name: string) => press(name, 'radio');
const marked = (name: string) => screen.getByRole('radio', { name }).props.accessibilityState?.checked;

beforeEach(() => {
  // This is 07:45 AM in Kathmandu. The start times in the tests below are measured against it.
  setNow('2027-01-01T02:00:00Z');
  nextSignIn();
  // The reset also drops one-time results that an earlier test has left unused, and the list of
  // calls that the first test reads.
  jest.mocked(positionFix).mockReset().mockResolvedValue(fix);
});

test('positions are sent every 15 seconds while the screen is open, and a journey is still there when it opens again', async () => {
  const answers = school();
  const first = await open(<StaffTransportScreen />, answers);
  await settled();
  // Presses the second route while the first start still waits for its position. `starting` is
  // already true then, so `start` returns at once and only r1 is sent.
  jest.mocked(positionFix).mockImplementationOnce(async () => {
    await press('Start r2');
    return fix;
  });
  await press('Start r1');
  await settled();
  expect(first.asked('StartTransportJourney')).toEqual([{ input: { routeId: 'r1', direction: 'PICKUP', ...fix } }]);
  const sent = () => first.asked('UpdateTransportJourneyLocation').length;
  // The first position goes out as soon as the journey runs, without waiting for the interval.
  // With the ticks at 15 and 30 seconds this makes the 3 below.
  expect(sent()).toBe(1);
  await pass(30);
  expect([sent(), mockAwake]).toEqual([3, 1]);
  // Only the first position, after a press on "Start", may ask the person for a permission. Later ones are taken silently.
  expect(jest.mocked(positionFix).mock.calls.map(([how]) => how?.silent)).toEqual([false, true, true, true]);
  await mark('PICKED Bina');
  await settled();

  await first.unmount();
  await pass(60);
  // Leaving the screen clears the interval and releases the phone, so a minute later the count is
  // still 3 and nobody holds it awake.
  expect([sent(), mockAwake]).toEqual([3, 0]);
  const again = await open(<StaffTransportScreen />, answers);
  await settled();
  // Both marks come from the journey kept outside the screen. Bina's must have survived the
  // unmounting, and Asha's must still be open.
  expect([marked('PICKED Asha'), marked('PICKED Bina')]).toEqual([false, true]);
  expect(again.asked('UpdateTransportJourneyLocation')).toEqual([{ input: { journeyId: 'j1', ...fix } }]);

  // The phone is still looking for a position when the journey ends. That position must not be sent.
  const late = later(fix);
  // The tick at 15 seconds now hangs on this promise. Ending the journey runs the effect's
  // cleanup, which sets `over`, and the tick checks that after its wait.
  jest.mocked(positionFix).mockReturnValue(late.promise);
  await pass(15);
  await press('Complete Journey');
  await settled();
  late.come();
  await pass(60);
  expect(again.asked('UpdateTransportJourneyLocation')).toHaveLength(1);
  // `getByText` throws when the text is missing, so such a line is a check without `expect`.
  screen.getByText('r1 · COMPLETED');
  expect(mockAwake).toBe(0);
  // An ended journey stays on the screen until the driver leaves it. The unmounting forgets it,
  // and the next opening offers the routes again.
  await again.unmount();
  await open(<StaffTransportScreen />, answers);
  await settled();
  screen.getByText('Start assigned pickup or drop routes');
});

test('without the permission no positions are sent, and each mark that was not saved is reported', async () => {
  // Null stands for a refused permission, unlike a rejection, which the ticks pass over. It sets
  // `hidden`, which stops the sending for as long as the screen is open.
  jest.mocked(positionFix).mockResolvedValue(null);
  const answers = school();
  const view = await open(<StaffTransportScreen />, answers);
  await settled();
  await mark('DROP');
  await press('Start r1');
  await pass(40);
  // Spreading null adds nothing, so the input has no coordinates at all, and the journey starts
  // all the same.
  expect(view.asked('StartTransportJourney')).toEqual([{ input: { routeId: 'r1', direction: 'DROP' } }]);
  expect(view.asked('UpdateTransportJourneyLocation')).toEqual([]);
  screen.getByText(/^GPS permission is unavailable/);
  expect(screen.getAllByText('Drop point · 04:20 PM')).toHaveLength(2);

  // The list of journeys fails too, so the screen can't learn the marks from the school and falls
  // back to the last one it knows.
  answers.GetLiveTransportJourneys = () => new TypeError('Network request failed');
  for (const [answer, words] of [
    [{ markTransportStudent: null }, 'Transport: Unable to update student status.\nAsha'],
    [new TypeError('Network request failed'), `Not confirmed: ${NO_ANSWER}\nAsha`],
  ] as const) {
    answers.MarkTransportStudent = () => answer;
    await mark('ABSENT Asha');
    await settled();
    // Takes the message out, so the second round reads its own one and not that of the first.
    expect(said.pop()).toBe(words);
    expect(marked('ABSENT Asha')).toBe(false);
  }
});

test('a mark that nobody has confirmed is shown as the school has it, as soon as the line is back', async () => {
  const answers = school();
  const lost = new TypeError('Network request failed');
  answers.MarkTransportStudent = () => lost;
  await open(<StaffTransportScreen />, {
    ...answers,
    // The spread copies the functions as they are now. This wrapper looks the answer up at each
    // question, so the replacements further down take effect.
    GetLiveTransportJourneys: () => answers.GetLiveTransportJourneys(),
  });
  await settled();
  await press('Start r1');
  await settled();
  answers.GetLiveTransportJourneys = () => lost;
  await mark('PICKED Asha');
  await settled();
  // The failed mark sets `isOutdated`, and the look that follows at once fails as well. That
  // second failure is not reported, so there is one message only.
  expect([marked('PICKED Asha'), said]).toEqual([false, [`Not confirmed: ${NO_ANSWER}\nAsha`]]);
  const students = [rider('Asha', 'PICKED'), rider('Bina')];
  answers.GetLiveTransportJourneys = () => ({
    getLiveTransportJourneys: [{ ...route('r1'), journeyId: 'j1', direction: 'PICKUP', status: 'STARTED', students }],
  });
  // While `isOutdated` is set, the hook looks again every 15 seconds. This look succeeds and takes
  // over PICKED, although the app never got an answer to its own mark.
  await pass(15);
  expect(marked('PICKED Asha')).toBe(true);
});

test('a journey that the school refuses to end goes on, and the driver can leave it', async () => {
  const answers = school();
  // The name makes it an error that the school itself has answered with, as opposed to the
  // `TypeError` of a broken connection.
  const refusal = Object.assign(new Error('Bring the children home first.'), { name: 'CombinedGraphQLErrors' });
  const view = await open(<StaffTransportScreen />, { ...answers, CompleteTransportJourney: () => refusal });
  await settled();
  await press('Start r1');
  await settled();
  await press('Complete Journey');
  await settled();
  // The list of journeys is empty here, and `showState` then keeps the status that it has. The
  // journey goes on as STARTED.
  screen.getByText('r1 · STARTED');
  expect(said).toHaveLength(1);
  await view.unmount();
  await open(<StaffTransportScreen />, answers);
  await settled();
  // The status is still STARTED, but the attempt has set `isEnding`, and `leaveEnded` forgets such
  // a journey too. Otherwise the driver could not begin another one.
  screen.getByText('Start assigned pickup or drop routes');
});

test('after a start without an answer no second journey begins unasked where the school shows drivers no journeys', async () => {
  const answers = school();
  const view = await open(<StaffTransportScreen />, {
    ...answers,
    StartTransportJourney: () => new TypeError('Network request failed'),
  });
  await settled();
  await press('Start r2');
  await settled();
  // Set only now, so it answers the question that the second press brings up. With this answer
  // nothing is sent, and the count below stays at 1.
  onDialog(({ answer }) => answer(0));
  await press('Start r2');
  await settled();
  expect(said[0]).toMatch(/^Start again\?/);
  expect(view.asked('StartTransportJourney')).toHaveLength(1);
});

test('while the mark of one child is being sent the others can be marked, and a message about a lost answer names the child', async () => {
  const answers = school();
  const lost = new TypeError('Network request failed');
  // Holds back the answer to Asha's mark until `come`, so that the presses in between fall into
  // the time of sending.
  const late = later(lost);
  const view = await open(<StaffTransportScreen />, {
    ...answers,
    GetLiveTransportJourneys: () => answers.GetLiveTransportJourneys(),
    MarkTransportStudent: (sent) =>
      (sent.input as { studentId: string }).studentId === 'Asha' ? late.promise : answers.MarkTransportStudent(sent),
  });
  await settled();
  await press('Start r1');
  await settled();
  answers.GetLiveTransportJourneys = () => lost;
  await mark('PICKED Asha');
  // Asha's first mark is still on its way, so this one must not be sent. The list of sent marks
  // below has just one for her.
  await fireEvent.press(screen.getByRole('radio', { name: 'ABSENT Asha' }));
  await mark('PICKED Bina');
  await settled();
  screen.getByText('Sending…');
  // Asha's mark is shown as chosen while it is being sent. Bina's has been confirmed already.
  expect([marked('PICKED Asha'), marked('PICKED Bina')]).toEqual([true, true]);
  expect(view.asked('MarkTransportStudent').map(({ input }) => input)).toMatchObject([
    { studentId: 'Asha', status: 'PICKED' },
    { studentId: 'Bina', status: 'PICKED' },
  ]);
  late.come();
  await settled();
  expect(said).toEqual([`Not confirmed: ${NO_ANSWER}\nAsha`]);
  // After the lost answer Asha falls back to PENDING, since the list of journeys is lost too.
  // Bina's confirmed mark must not be touched by that.
  expect([marked('PICKED Asha'), marked('PICKED Bina')]).toEqual([false, true]);
});

// Each row has the end of the title, the direction chosen, the button pressed in the dialog, and
// the outcome: the journey whose position is sent, and the ids of those that are ended.
test.each([
  ['continues it in the same direction', 'DROP', undefined, ['j2', []]],
  ['is asked, and continues it', 'PICKUP', 'Go on with DROP', ['j2', []]],
  ['is asked, and replaces it by a new one', 'PICKUP', 'Start PICKUP', ['j1', ['j2', 'j0']]],
  ['is asked, and goes back', 'PICKUP', 'Back', [undefined, []]],
])(
  'after a restart of the app, a driver who starts a route that still has a running journey %s',
  async (_, direction, answer, outcome) => {
    const running = { ...route('r1'), status: 'STARTED', students: [rider('Chet')] };
    // Only j2, j0 and j1 count, in this order, the latest first. The one of yesterday is 24 hours
    // old, over the limit of twelve, and those of the colleague are later than j2 but belong to
    // s2. So j2, a DROP, decides whether the driver is asked.
    const journeys = [
      { ...running, journeyId: 'j0', direction: 'PICKUP', startedAt: '2027-01-01T01:20:00Z' },
      // The school continues this journey instead of starting a new one.
      { ...running, journeyId: 'j1', direction: 'PICKUP', startedAt: '2027-01-01T01:10:00Z' },
      { ...running, journeyId: 'of yesterday', direction: 'DROP', startedAt: '2026-12-31T02:00:00Z' },
      { ...running, journeyId: 'j2', direction: 'DROP', startedAt: '2027-01-01T01:50:00Z' },
      ...['PICKUP', 'DROP'].map((direction) => ({
        ...running,
        journeyId: `${direction} of a colleague`,
        staffId: 's2',
        direction,
        startedAt: '2027-01-01T01:55:00Z',
      })),
    ];
    const view = await open(<StaffTransportScreen />, {
      ...school(),
      GetLiveTransportJourneys: () => ({ getLiveTransportJourneys: journeys }),
    });
    await settled();
    // Finds the button by its text, since its place in the dialog may differ. The parameter
    // `press` hides the imported helper inside this callback.
    onDialog(({ choices, answer: press }) => press(choices.findIndex(({ text }) => text === answer)));
    await mark(direction);
    await press('Start r1');
    await settled();
    // j2 began at 01:50 UTC, which is 07:35 AM in Kathmandu. Without a button in the row no dialog
    // may appear.
    expect(said).toEqual(
      answer
        ? ['Start PICKUP?: Your DROP of 07:35 AM is still running on this route. It ends when PICKUP starts.']
        : [],
    );
    const [sent] = view.asked('UpdateTransportJourneyLocation');
    const ended = view.asked('CompleteTransportJourney').map(({ journeyId }) => journeyId);
    // When a new start is sent, the school answers with j1. So j2 and j0 are ended, and j1 is
    // spared although it was among the running ones.
    expect([(sent?.input as { journeyId: string } | undefined)?.journeyId, ended]).toEqual(outcome);
    // `start` hands the list it has found to `find` through a ref, so a start doesn't ask for it
    // twice.
    expect(view.asked('GetLiveTransportJourneys')).toHaveLength(1);
    expect(view.asked('StartTransportJourney')).toHaveLength(ended.length ? 1 : 0);
  },
);

test.each([
  ['nothing', { getLiveTransportJourneys: null }],
  ['an error', Object.assign(new Error('Forbidden'), { name: 'ServerError', statusCode: 403 })],
])(
  'when the school answers with %s instead of the journeys, one can still start, and a lost mark can be sent again',
  async (_, answer) => {
    // Neither answer gives a list, but both are answers, so `start` goes on as if no journey were
    // running. A broken connection would stop it instead.
    const answers = school();
    let isLost = true;
    await open(<StaffTransportScreen />, {
      ...answers,
      GetLiveTransportJourneys: () => answer,
      MarkTransportStudent: (sent) =>
        isLost ? new TypeError('Network request failed') : answers.MarkTransportStudent(sent),
    });
    await settled();
    await press('Start r1');
    await settled();
    await mark('PICKED Asha');
    await settled();
    isLost = false;
    await mark('PICKED Asha');
    await settled();
    // `splice` empties the list while counting it. The one message is from the lost mark; the
    // second try has saved it without another.
    expect([said.splice(0).length, marked('PICKED Asha')]).toEqual([1, true]);
  },
);

test('a journey that nobody has ended is still there after midnight, and gone the next morning', async () => {
  const answers = school();
  const begin = answers.StartTransportJourney() as { startTransportJourney: object };
  setNow('2027-01-01T17:00:00Z');
  // `school` gives no start time, and a journey without one never counts as too old. This test
  // needs a real one.
  const started = { ...begin.startTransportJourney, startedAt: '2027-01-01T17:00:00Z' };
  answers.StartTransportJourney = () => ({ startTransportJourney: started });
  const first = await open(<StaffTransportScreen />, answers);
  await settled();
  await press('Start r1');
  await settled();
  await first.unmount();
  // It is 00:45 AM of the next day in Kathmandu, but only two hours after the start, so the
  // journey is kept.
  setNow('2027-01-01T19:00:00Z');
  const second = await open(<StaffTransportScreen />, answers);
  await settled();
  screen.getByText('r1 · STARTED');
  await second.unmount();
  // Now 12.5 hours have passed, more than the twelve that `isRecent` allows, and the opening of
  // the screen forgets the journey.
  setNow('2027-01-02T05:30:00Z');
  await open(<StaffTransportScreen />, answers);
  await settled();
  screen.getByText('Start assigned pickup or drop routes');
});

test('a start that fails, without a position or without the list of journeys, says so and can be repeated', async () => {
  // The position and the list are asked for together, and a failure of either one stops the start
  // before anything is sent.
  jest.mocked(positionFix).mockRejectedValueOnce(new Error());
  const answers = school();
  const view = await open(<StaffTransportScreen />, answers);
  await settled();
  await press('Start r1');
  await settled();
  expect(said).toEqual(['Transport: Unable to start journey.']);
  const look = answers.GetLiveTransportJourneys;
  answers.GetLiveTransportJourneys = () => new TypeError('Network request failed');
  await press('Start r1');
  await settled();
  expect(said[1]).toBe('Transport: No connection. Please check the internet and try again.');
  answers.GetLiveTransportJourneys = look;
  // Neither failed try has sent a start, so nothing can be running at the school. Both have also
  // set `starting` back to false, or the next press would do nothing.
  expect(view.asked('StartTransportJourney')).toEqual([]);
  await press('Start r1');
  await settled();
  screen.getByText('r1 · STARTED');
});

test('the message about a failure stays while the next question has no answer', async () => {
  // Read anew at each question, so assigning it changes what the next one gets.
  let answer: object | Promise<object> = new TypeError('Network request failed');
  await open(<PrincipalTransportScreen />, { GetLiveTransportJourneys: () => answer });
  const words = () => screen.queryByText('No connection. Please check the internet and try again.');
  await pass(1);
  expect(words()).not.toBeNull();
  const late = later({ getLiveTransportJourneys: [] });
  answer = late.promise;
  await pass(20);
  expect(words()).not.toBeNull();
  // An open question is not an empty list: the screen must not claim that no bus is running, and
  // shows a dash for the number.
  expect(screen.queryByText('No active journey')).toBeNull();
  screen.getByText('— live journeys');
  late.come();
  await pass(1);
  expect(words()).toBeNull();
  screen.getByText('No active journey');
});

test('the last position of a bus says how long ago it was sent', async () => {
  // Ten seconds after the test's start. After 45 seconds the position is 35 seconds old, after 120
  // it is 110, and after 720 it is 710, which gives 11 full minutes.
  const latestLocation = { ...fix, recordedAt: '2027-01-01T02:00:10Z' };
  const running = { ...route('r1'), journeyId: 'j1', direction: 'DROP', status: 'STARTED', latestLocation };
  await open(<PrincipalTransportScreen />, {
    GetLiveTransportJourneys: () => ({ getLiveTransportJourneys: [running] }),
  });
  await pass(45);
  screen.getByText('Seen just now');
  await pass(75);
  screen.getByText('Last seen 1m ago');
  await pass(600);
  screen.getByText('Last seen 11m ago');
});

test('a parent sees only the bus of the chosen child, and a message when it can no longer be updated', async () => {
  const children = ['Asha', 'Bina'].map((name) => ({ studentId: name, studentName: name }));
  const late = later({});
  const ride = (name: string) => ({
    getParentTransportOverview: {
      success: true,
      message: null,
      activeJourney: null,
      todayAttendance: [],
      paymentHistory: [],
      enrollment: { ...rider(name), enrollmentId: name, routeId: `bus of ${name}`, routeName: null, monthlyFee: 0 },
    },
  });
  // Asha's answer waits for `late`, while Bina's comes at once. So the answer for the child chosen
  // first arrives last, and must not replace Bina's bus.
  let answer = async (name: string): Promise<object> =>
    name === 'Asha' ? late.promise.then(() => ride(name)) : ride(name);
  const view = await open(<ParentTransportScreen />, {
    GetStudentDetailsByParent: () => ({ getStudentDetailsByParent: { success: true, message: null, data: children } }),
    GetParentTransportOverview: ({ studentId }) => answer(String(studentId)),
  });
  await settled();
  await mark('Bina');
  await pass(1);
  late.come();
  await pass(1);
  screen.getByText('bus of Bina');
  expect(screen.queryByText('bus of Asha')).toBeNull();
  answer = async () => new TypeError('Network request failed');
  // Counted here because the questions for both children are already in the list. The next 30
  // seconds must add two, so a failure doesn't stop the asking.
  const before = view.asked('GetParentTransportOverview').length;
  await pass(30);
  expect(view.asked('GetParentTransportOverview')).toHaveLength(before + 2);
  // The last known bus stays next to the message instead of making way for it.
  screen.getByText('bus of Bina');
  screen.getByText('No connection. Please check the internet and try again.');
});
