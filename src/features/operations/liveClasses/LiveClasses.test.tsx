/*
 * Renders the student, teacher and principal screens against made-up server answers, which are
 * functions keyed by the name of the GraphQL operation. The functions read variables of the test
 * each time they are asked, so a test can change what the server has between two requests. `asked`
 * gives the variables of the requests of one operation, `said` the messages shown so far, and the
 * spy on `Linking` stands for the meeting app.
 */
import { screen, waitFor } from '@testing-library/react-native';
import { Linking } from 'react-native';
import { isDisabled, labels, later, open, press, said } from '@/common/classes/testing';
import { NO_ANSWER } from '@/data/send';
import { OnlineClassScreen, PrincipalLiveClassScreen, TeacherOnlineClassScreen } from './LiveClasses';

jest.mock('expo-router', () => ({ router: {} }));
const openURL = jest.spyOn(Linking, 'openURL');
// One test leaves calls and a hand-made promise on the spy. Without the reset they would leak into
// the next test.
beforeEach(() => {
  openURL.mockReset();
  openURL.mockResolvedValue(undefined);
});

const EMPTY = `liveClassSessionId title description classId className sectionId sectionName subjectId subjectName
  teacherId teacherName routineId periodId scheduledStartTime scheduledEndTime meetingProvider meetingUrl meetingId
  passcode recordingUrl status startedAt endedAt participantCount`;
/**
 * The title doubles as the id, so a request can be matched to its session by name. Fields are null
 * unless `more`, which is spread last, sets them.
 */
const session = (title: string, more: object = {}) => ({
  __typename: 'LiveClassSessionDto',
  ...Object.fromEntries(EMPTY.split(/\s+/).map((field) => [field, null])),
  liveClassSessionId: title,
  title,
  meetingUrl: 'https://meet.school.np/host',
  ...more,
});
const list = (...sessions: object[]) => ({ success: true, message: null, total: sessions.length, sessions });
const outcome = (more: object = {}) => ({ success: true, message: null, session: null, ...more });

test('the status of a session decides in which filters it is shown and which buttons it has', async () => {
  // No status counts as scheduled, capital letters don't matter, and "postponed" is unknown to the
  // app, so only All shows it.
  const words = [null, 'LIVE', 'Completed', 'cancelled', 'postponed'];
  const titles = ['a', 'b', 'c', 'd', 'e'];
  const { asked } = await open(<PrincipalLiveClassScreen />, {
    LiveClassLedger: () => ({
      liveClassLedger: list(
        ...words.map((status, at) => session(titles[at] ?? '', { status, recordingUrl: at === 3 ? 'https://r' : '' })),
      ),
    }),
  });
  await screen.findByText('a');
  expect(asked('LiveClassLedger')).toEqual([{ filters: { limit: 150 } }]);
  expect(labels(/: /)).toEqual(['Join: a', 'Join: b', 'Recording: d']);
  // The four are the summary box, the filter chip, and the pills of "a" and of "e", whose unknown
  // status falls back to this word.
  expect(screen.getAllByText('Upcoming')).toHaveLength(4);
  for (const [filter, kept] of [
    ['Live', ['b']],
    ['Upcoming', ['a']],
    ['History', ['c', 'd']],
    ['All', titles],
  ] as const) {
    await press(filter, 'radio');
    expect(titles.filter((title) => screen.queryByText(title))).toEqual(kept);
    // The numbers count all sessions, including those that the filter hides.
    expect(screen.getAllByText('1')).toHaveLength(3);
  }
});

test('a student joins by the link in the answer, and a list that failed to load does not look empty', async () => {
  let broken = true;
  // Each join takes the next link: the first has none to open, the second opens the meeting.
  const links = ['', 'https://meet.school.np/maya'];
  const { asked } = await open(<OnlineClassScreen />, {
    MyLiveClasses: () =>
      broken
        ? new Error('The school is closed')
        : {
            myLiveClasses: list(
              session('Fractions', { status: 'live', scheduledEndTime: '2025-06-02T05:15:00Z' }),
              session('Ratios', { scheduledStartTime: '2025-06-02T04:30:00Z', scheduledEndTime: 'soon' }),
            ),
          },
    JoinLiveClassSession: () => ({ joinLiveClassSession: outcome({ meetingUrl: links.shift() }) }),
  });
  await screen.findByText('The school is closed');
  expect(screen.queryByText('No classes found')).toBeNull();
  broken = false;
  await press('Try Again');
  // At UTC+5:45, 05:15Z is 11:00 AM and 04:30Z is 10:15 AM. A missing start reads "Not set", and
  // an end that can't be read, such as "soon", is left out.
  await screen.findByText('Not set - 11:00 AM');
  screen.getByText('Jun 2, 10:15 AM');

  await press('Join Now: Fractions');
  await waitFor(() => expect(said).toEqual(['Unable to join: Meeting link is not available.']));
  // The two list requests are the failed one and the retry. A join without a link adds none.
  expect([openURL.mock.calls.length, asked('MyLiveClasses').length]).toEqual([0, 2]);

  // While this promise is open the meeting has not opened yet, so the list must not have been
  // asked for a third time.
  const meeting = later(undefined);
  openURL.mockReturnValue(meeting.promise);
  const entered = press('Join Now: Fractions');
  await waitFor(() => expect(openURL.mock.calls).toEqual([['https://meet.school.np/maya']]));
  expect(asked('MyLiveClasses')).toHaveLength(2);
  meeting.come();
  await entered;
  await waitFor(() => expect(asked('MyLiveClasses')).toHaveLength(3));
  expect(asked('JoinLiveClassSession')[1]).toEqual({
    input: { liveClassSessionId: 'Fractions', deviceInfo: { platform: 'mobile' } },
  });
});

test('a teacher starts or ends one session at a time, and then sees the status that the server has', async () => {
  let status = 'scheduled';
  let other = 'live';
  const start = later({ startLiveClassSession: { ...outcome(), success: false, message: 'It is live already.' } });
  await open(<TeacherOnlineClassScreen />, {
    MyLiveClasses: () => ({
      myLiveClasses: list(session('Fractions', { status }), session('Ratios', { status: other })),
    }),
    StartLiveClassSession: () => start.promise,
    EndLiveClassSession: () => {
      other = 'completed';
      return new Error('No line');
    },
  });
  await screen.findByText('Fractions');
  const started = press('Start: Fractions');
  await waitFor(() => expect(labels(/: /).filter((label) => !isDisabled(label))).toEqual([]));
  // The server's status changes before the refusal arrives. The End button can then only come from
  // a reload, which shows that a refused start reloads the list too.
  status = 'live';
  start.come();
  await started;
  await screen.findByRole('button', { name: 'End: Fractions' });
  expect(said).toEqual(['Unable to start: It is live already.']);

  // The school ends the session, and only the answer is lost.
  await press('End: Ratios');
  await waitFor(() => expect(screen.queryByRole('button', { name: 'End: Ratios' })).toBeNull());
  expect(said.slice(1)).toEqual([`Not confirmed: ${NO_ANSWER}`]);
});
