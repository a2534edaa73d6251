/*
 * Checks the Bikram Sambat calendar on a stopped clock, from date conversion and day markings up
 * to the whole screen with its requests. The smaller tests render the calendar alone or call its
 * helpers. The others open the screen with a table of answers keyed by operation name, then count
 * in `asked` what was really requested. The signed-in person is one shared object that the mocked
 * `useAuth` returns, so a role has to be set before the screen opens. Clock and person are set
 * back before each test.
 */
import '@/common/testing';
import { act, fireEvent, screen, waitFor, within } from '@testing-library/react-native';
import { open, press, setNow, settled } from '@/common/testing';
import AcademicCalendarScreen from './AcademicCalendarScreen';
import { EventCalendar, nepaliToEnglish } from './EventCalendar';
import { formatEventDateRange, roleAccent } from './events';

/**
 * Jest lifts `jest.mock` above the imports and lets a factory use outer variables whose names
 * begin with `mock`. The object is read when `useAuth` is called, so tests change its fields and
 * keep the object itself.
 */
const mockUser: { role?: string; schoolId?: string } = {};
jest.mock('@/core/auth', () => ({ useAuth: () => ({ userDetails: mockUser }) }));
// In browsers a button reloads the list. Tests can press it, but they can't pull a list.
jest.mock('@/platform/RefreshControl', () => require('@/platform/RefreshControl.web'));

beforeEach(() => {
  // This is 11:45 in Nepal on Baishakh 7, 2082, the "today" on which the expected days below rest.
  setNow('2025-04-20T06:00:00Z');
  // Without a school id the screen skips its holiday query, so the tests need no answer for it.
  Object.assign(mockUser, { role: 'Student', schoolId: undefined });
});

/** Expects dashes in place of all four numbers of events: an answer that has not come is not the same as no events. */
const expectUnknown = () =>
  expect([screen.getAllByText('—').length, screen.queryByText(/^(0|No .* Events)$/)]).toEqual([4, null]);
/**
 * The operation name, under which answers are given and requests are looked up. `ROOT` is the
 * field inside the answer and differs in its first letter.
 */
const BY_MONTH = 'GetCalendarEventsByNepaliMonth';
const ROOT = 'getCalendarEventsByNepaliMonth';
type Event = { eventId: string; title: string; startDate: string; [field: string]: unknown };

const details = ['location', 'status', 'description', 'eventTypeId', 'eventTypeName', 'eventCategoryId'];
const more = ['eventCategoryName', 'eventTypeColorCode', 'academicYearId', 'academicYear', 'endDate'];
/**
 * Apollo treats a cached result as incomplete when a queried field is absent, while null counts as
 * an answer. Each event therefore starts with nulls, and `listOf` lays the event's own fields over
 * them.
 */
const empty = Object.fromEntries([...details, ...more].map((field) => [field, null]));
const listOf = (events: Event[]) => ({
  getCalendarEventsByNepaliMonth: {
    success: true,
    message: null,
    calanderEvent: events.map((event) => ({ ...empty, ...event })),
    totalCountCalanderEvent: events.length,
  },
});
const types = (...names: string[]) => ({
  eventTypes: {
    success: true,
    message: null,
    eventTypes: names.map((name) => ({ eventTypeId: `type-${name}`, name, colorCode: '#10B981' })),
  },
});

// Months turn at midnight in Nepal, 5:45 ahead of UTC: 18:15Z on 13 March is already 14 March
// there and opens Chaitra, one minute earlier is still Falgun. A date beyond the table stops at
// its last month, Chaitra 2088. An invalid date opens the month of the clock set above.
test.each([
  ['2025-04-14T06:00:00Z', 'Baishakh 2082'],
  ['2025-04-13T06:00:00Z', 'Chaitra 2081'],
  ['2025-03-13T18:15:00Z', 'Chaitra 2081'],
  ['2025-03-13T18:14:00Z', 'Falgun 2081'],
  ['2026-03-14T06:00:00Z', 'Falgun 2082'],
  ['2026-04-13T06:00:00Z', 'Chaitra 2082'],
  ['2050-01-01T06:00:00Z', 'Chaitra 2088'],
  ['soon', 'Baishakh 2082'],
])('on %s the calendar opens at %s', async (moment, month) => {
  await open(<EventCalendar currentDate={new Date(moment)} />);
  screen.getByText(month);
});

test('a BS day becomes the right AD day', () => {
  // Baishakh 1, 2082 is 14 April 2025, so day 32 lies 31 days later, on 15 May: the conversion
  // counts on from the first day of the month.
  const days = [
    [2081, 11, 1, '2025-02-13'],
    [2081, 12, 30, '2025-04-12'],
    [2082, 1, 32, '2025-05-15'],
    [2082, 12, 1, '2026-03-15'],
    [2083, 1, 1, '2026-04-14'],
    [2084, 1, 1, '2027-04-14'],
  ] as const;
  for (const [year, month, day, ad] of days) {
    // A time without a zone is read as local midnight. The bare date would mean midnight in UTC,
    // which is a different moment in Nepal.
    expect(nepaliToEnglish(year, month, day)).toEqual(new Date(`${ad}T00:00`));
  }
});

test('marks holidays, days off, today and up to three colours of events', async () => {
  const holidays = [
    { startDate: '2025-04-21', endDate: '2025-04-23' },
    { startDate: '2025-04-29' },
    { startDate: '2025-04-20', endDate: '' },
    { startDate: 'soon', endDate: '2025-05-02' },
  ];
  // Each event lasts eight hours but crosses midnight, from 17:00 on 24 April to 01:00 on the
  // 25th, so it belongs to both Baishakh 11 and 12. The start comes as milliseconds in a string
  // and the end as an ISO date, and both forms have to be understood.
  const events = ['#111111', '#222222', null, '#111111', '#333333'].map((eventTypeColorCode) => ({
    startDate: String(new Date(2025, 3, 24, 17).getTime()),
    endDate: '2025-04-25T01:00:00',
    eventTypeColorCode,
  }));
  const onDayPress = jest.fn();
  await open(<EventCalendar events={events} holidayDates={holidays} weeklyHolidayDays={[6]} onDayPress={onDayPress} />);
  const off = screen
    .getAllByLabelText(/holiday/)
    .map((day) => Number.parseInt(within(day).getByText(/\d/).props.children, 10));
  // Days 8 to 10 come from the range of 21 to 23 April, 16 from 29 April, and 6, 13, 20 and 27 are
  // the Saturdays. The holiday with an unreadable start adds nothing, though its end, 2 May, would
  // be Baishakh 19.
  expect(off).toEqual([6, 8, 9, 10, 13, 16, 20, 27]);
  screen.getByLabelText('Baishakh 7, 2082, today');
  const busy = screen.getAllByLabelText(/5 events/);
  expect(busy.map((day) => day.props.accessibilityLabel)).toEqual([
    'Baishakh 11, 2082, 5 events',
    'Baishakh 12, 2082, 5 events',
  ]);
  // The dots have to stay the last child of a day's cell. Children can also be plain strings,
  // hence the check of the type.
  const dots = busy[0].children.at(-1);
  expect(typeof dots === 'object' && dots.children).toHaveLength(3);
  await fireEvent.press(busy[1]);
  expect(onDayPress).toHaveBeenCalledWith({ year: 2082, month: 1, day: 12, dayOfWeek: 0 }, events);
});

test('a calendar that stands open turns to the new year, whatever month somebody has looked at', async () => {
  // The last evening of 2083
  setNow('2027-04-13T18:05:00Z');
  const { asked } = await open(<AcademicCalendarScreen />, { [BY_MONTH]: () => listOf([]) });
  screen.getByText('Chaitra 2083');
  await press('Previous month');
  screen.getByText('Falgun 2083');
  // The clock goes from 23:50 to 00:01, into Baishakh 1, 2084. The month somebody turned to is
  // kept together with the present month of that time, so it lapses when the present month
  // changes.
  await act(async () => jest.advanceTimersByTime(11 * 60_000));
  screen.getByText('Baishakh 2084');
  await settled();
  expect(asked(BY_MONTH).at(-1)).toEqual({ nepaliMonth: 1, nepaliYear: 2084 });
});

test('the arrows and the lists lead to other months, up to the last one of the table', async () => {
  const moved = jest.fn();
  await open(<EventCalendar currentDate={new Date(2026, 3, 13)} onMonthChange={moved} />);
  await press('Next month');
  expect(moved).toHaveBeenLastCalledWith({ year: 2083, month: 1, day: 1, dayOfWeek: 0 });
  await press('Previous month');
  await press(/Tap to change/);
  expect(within(screen.getByLabelText('Year')).getAllByRole('radio')).toHaveLength(5);
  await fireEvent.press(screen.getByText('2084'));
  // Choosing a year keeps the month, here Chaitra, and reports its first day.
  expect(moved).toHaveBeenLastCalledWith({ year: 2084, month: 12, day: 1, dayOfWeek: 0 });
  for (const year of ['2086', '2088']) {
    await press(/Tap to change/);
    await fireEvent.press(screen.getByText(year));
  }
  expect(screen.getByLabelText('Next month')).toBeDisabled();
  expect(moved).toHaveBeenLastCalledWith({ year: 2088, month: 12, day: 1, dayOfWeek: 0 });
  await press(/Tap to change/);
  expect(screen.queryByText('2089')).toBeNull();
  await press('Done');
  // Two arrows and three years make five calls; opening the list or pressing Done reports no move.
  expect(moved).toHaveBeenCalledTimes(5);
});

test('asks for a month once, even if its answer comes when another month is shown', async () => {
  const late = Promise.withResolvers<void>();
  const answers = {
    [BY_MONTH]: async ({ nepaliMonth }: Record<string, unknown>) => {
      // Holds back the first month alone, so that its request is still under way when the screen
      // turns to the second.
      if (nepaliMonth === 1) await late.promise;
      return listOf([{ eventId: `${nepaliMonth}`, title: `Event of ${nepaliMonth}`, startDate: '2025-04-20' }]);
    },
  };
  const { asked } = await open(<AcademicCalendarScreen />, answers);
  screen.getByText('Loading events...');
  expectUnknown();
  await press('Next month');
  await screen.findByText('Event of 2');
  late.resolve();
  await press('Previous month');
  await screen.findByText('Event of 1');
  await press('Next month');
  screen.getByText('Event of 2');
  await press('Previous month');
  screen.getByText('Event of 1');
  // Leaving a month while it loads starts an equal query that shares the running request and
  // stores its answer. Returning then reads the cache, so two months cost two requests in spite of
  // four turns.
  expect(asked(BY_MONTH)).toEqual([
    { nepaliMonth: 1, nepaliYear: 2082 },
    { nepaliMonth: 2, nepaliYear: 2082 },
  ]);
});

test('after a failed reload the events stay below the message until the next answer', async () => {
  let answer: object | Error = new Error('down');
  const { asked } = await open(<AcademicCalendarScreen />, { [BY_MONTH]: () => answer });
  const failure = 'Failed to load events. Please try again.';
  await screen.findByText(failure);
  expectUnknown();
  const good = listOf([{ eventId: '1', title: 'Sports Day', startDate: '2025-04-20' }]);
  const refused = { ...listOf([]).getCalendarEventsByNepaliMonth, success: false };
  // A lost connection, a refusal with an empty list and a refusal with no list must all count as
  // failures. If a refused empty list passed for an answer, it would wipe out the events on show.
  for (const bad of [new Error('down again'), { [ROOT]: refused }, { [ROOT]: { ...refused, calanderEvent: null } }]) {
    answer = good;
    await press('Try Again');
    await settled();
    screen.getByText('Sports Day');
    expect(screen.queryByText(failure)).toBeNull();
    answer = bad;
    await press('Refresh');
    await screen.findByText(failure);
    screen.getByText('Sports Day');
  }
  answer = listOf([]);
  await press('Refresh');
  await screen.findByText('No Current Events');
  expect(screen.queryByText(failure)).toBeNull();
  // One failed load at the start, two requests in each of the three rounds and the last refresh: 1
  // + 6 + 1.
  expect(asked(BY_MONTH)).toHaveLength(8);
});

test('a day that was opened before its events have come shows them when they do', async () => {
  let answer: object | Error = new Error('down');
  await open(<AcademicCalendarScreen />, { [BY_MONTH]: () => answer });
  await screen.findByText('Failed to load events. Please try again.');
  await press('Baishakh 5, 2082');
  expect(screen.queryByText('No events on this date')).toBeNull();
  answer = listOf([{ eventId: '1', title: 'Sports Day', startDate: '2025-04-18' }]);
  // The page and the open sheet both offer a retry. The sheet is rendered after the page, so its
  // button is the second.
  await fireEvent.press(screen.getAllByText('Try Again')[1]);
  await screen.findByText('Sports Day');
});

test('sorts the events of the month into current, upcoming and past ones', async () => {
  // The clock stands at 11:45, yet an event of 06:00 the same day is still current, because days
  // are compared and not hours. The event without a readable date appears under none of the three
  // tabs.
  const events = [
    { eventId: '1', title: 'Late tomorrow', startDate: '2025-04-21T17:00:00' },
    { eventId: '2', title: 'Early tomorrow', startDate: '2025-04-21T08:00:00' },
    { eventId: '3', title: 'Long over', startDate: '2025-04-15' },
    { eventId: '4', title: 'Just over', startDate: '2025-04-14', endDate: '2025-04-19' },
    { eventId: '5', title: 'This morning', startDate: String(new Date(2025, 3, 20, 6).getTime()) },
    { eventId: '6', title: 'Around today', startDate: '2025-04-19', endDate: '2025-04-21' },
    { eventId: '7', title: 'Some day', startDate: 'soon' },
  ];
  await open(<AcademicCalendarScreen />, { [BY_MONTH]: () => listOf(events) });
  await screen.findByText('Around today');
  const titles = () => events.map(({ title }) => title).filter((title) => screen.queryByText(title));
  // `titles` follows the order of the input; this reads the matching texts again in the order of
  // the screen.
  const order = () => screen.getAllByText(new RegExp(titles().join('|'))).map((title) => title.props.children);
  expect(order()).toEqual(['Around today', 'This morning']);
  await press(/Upcoming/, 'tab');
  expect(order()).toEqual(['Early tomorrow', 'Late tomorrow']);
  await press(/Past/, 'tab');
  expect(order()).toEqual(['Just over', 'Long over']);
  expect(events.slice(3, 6).map(formatEventDateRange)).toEqual([
    'Apr 14, 2025 - Apr 19, 2025',
    'Apr 20, 2025',
    'Apr 19, 2025 - Apr 21, 2025',
  ]);
});

test('a teacher reads about a day, a principal adds an event to it', async () => {
  const events = [
    { eventId: '1', title: 'Sports Day', startDate: '2025-04-18', location: 'Ground', status: 'on time' },
  ];
  Object.assign(mockUser, { role: 'Teacher' });
  const teacher = await open(<AcademicCalendarScreen />, { [BY_MONTH]: () => listOf(events) });
  await screen.findByLabelText(/1 event/);
  await press('Baishakh 5, 2082, 1 event');
  screen.getByText('Location: Ground');
  screen.getByText('On Time');
  expect(screen.queryByText(/Academic Year/)).toBeNull();
  await press('Close');
  await press('Baishakh 4, 2082');
  screen.getByText('No events on this date');
  // Event types serve the form for adding events, which isn't rendered for a teacher.
  expect(teacher.asked('GetEventTypes')).toEqual([]);
  await teacher.unmount();

  // The spaces and the small letter must not cost a principal the right to add events.
  mockUser.role = ' principal ';
  let saved: object | Error = new Error('no way');
  const { asked } = await open(<AcademicCalendarScreen />, {
    [BY_MONTH]: () => listOf(events),
    GetEventTypes: () => types('Exam', 'Sport'),
    CreateCalendarEvent() {
      if (!(saved instanceof Error))
        events.push({ eventId: '2', title: 'Race', startDate: '2025-04-20', location: '', status: '' });
      return saved;
    },
  });
  await screen.findByLabelText('Baishakh 5, 2082, 1 event');
  await press('Baishakh 5, 2082, 1 event');
  screen.getByText('Add Event — Baishakh 5, 2082');
  expect(screen.queryByText('Location: Ground')).toBeNull();
  await press('Create Event');
  screen.getAllByText('Event title is required');
  await fireEvent.changeText(screen.getByPlaceholderText('Event title'), ' Race ');
  await fireEvent.press(screen.getByText('Sport'));
  await press('Create Event');
  await waitFor(() => screen.getAllByText('no way'));
  // A failed save leaves the form open with the text as typed; the spaces are trimmed in the
  // request alone.
  expect(screen.getByPlaceholderText('Event title').props.value).toBe(' Race ');

  saved = { createCalanderEvent: { success: true, message: '', calanderEvent: null } };
  await press('Create Event');
  await screen.findByText('Race');
  screen.getByText('Event created');
  expect(screen.queryByText(/Add Event —/)).toBeNull();
  const input = { title: 'Race', eventTypeId: 'type-Sport', startDate: '2025-04-18', endDate: '2025-04-18' };
  // The second request is the one that succeeded. Baishakh 5 gives 18 April as both start and end,
  // the type goes as its id, and fields left blank go as null.
  expect(asked('CreateCalendarEvent')[1]).toEqual({
    createCalanderEventInput: { ...input, location: null, description: null },
  });
});

test('each role has its colour', () => {
  const colours = { Parents: '#7C3AED', superAdmin: '#D97706', ' staff ': '#0891B2', Guard: '#4338CA' };
  for (const [role, colour] of Object.entries(colours)) expect(roleAccent(role)).toBe(colour);
});
