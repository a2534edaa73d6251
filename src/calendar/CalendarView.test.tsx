/*
 * Renders the calendar with a fixed clock and prepared server answers, then checks what a person
 * sees and which requests went out. The mocked hooks for the user and the academic year read
 * `mockState` whenever they are called, so a test sets the role, year or error before it opens the
 * view, and `beforeEach` puts these three back. `open` takes answers by operation name and returns
 * `asked`, which gives the variables sent with an operation.
 */
import '@/common/testing';
import { fireEvent, screen } from '@testing-library/react-native';
import { open, press, setNow } from '@/common/testing';
import CalendarView from './CalendarView';

type Year = { academicYearId: string; academicYear: string; startDateAD?: string | null };
/**
 * Jest lifts `jest.mock` above the imports and lets its factories use outer variables only if
 * their names begin with `mock`, so this prefix must stay.
 */
const mockState = {
  role: 'Student',
  year: null as Year | null,
  error: undefined as Error | undefined,
  refetch: jest.fn(async () => {}),
};
jest.mock('@/core/auth', () => ({ useAuth: () => ({ userDetails: { role: mockState.role } }) }));
// With no year the id falls back to an empty string, which makes the view skip its request for
// events.
jest.mock('@/core/years', () => ({
  useCurrentAcademicYear: () => ({
    academicYear: mockState.year,
    academicYearId: mockState.year?.academicYearId ?? '',
    error: mockState.error,
    refetch: mockState.refetch,
  }),
}));
// In browsers a button reloads the list. Tests can press it, but they can't pull a list.
jest.mock('@/platform/RefreshControl', () => require('@/platform/RefreshControl.web'));

const year = { academicYearId: 'y1', academicYear: '2082', startDateAD: '2025-04-14' };
// The clock stands at 11:45 in Nepal, on a Thursday. `mockState` is changed in place because the
// mocks refer to this very object.
beforeEach(() => {
  setNow('2025-06-05T06:00:00Z');
  Object.assign(mockState, { role: 'Student', year, error: undefined });
});

/**
 * Milliseconds as a string are one of the forms in which the answers below give a start. The
 * others are a bare day and a time without a zone.
 */
const ms = (text: string) => String(new Date(text).getTime());
const fields = ['eventTypeId', 'eventTypeName', 'eventTypeColorCode', 'eventCategoryId', 'eventCategoryName'];
const more = ['academicYearId', 'academicYear', 'startDate', 'endDate', 'location', 'status', 'description'];
const empty = Object.fromEntries([...fields, ...more].map((field) => [field, null]));
/**
 * The order of the spreads matters: the nulls come first, so that the fields a test names replace
 * them. The position in the list serves as the id.
 */
const listOf = (events: { title: string; [field: string]: unknown }[]) => ({
  calanderEvents: {
    success: true,
    message: null,
    calanderEvent: events.map((event, index) => ({ ...empty, eventId: String(index), ...event })),
    totalCountCalanderEvent: events.length,
  },
});

/**
 * The pattern finds the month box whichever month it shows at the time.
 */
async function choose(month: string) {
  await press(/^Month, /);
  await press(month, 'radio');
}

test('each month shows in the AD year that the academic year gives it', async () => {
  const { asked } = await open(<CalendarView />);
  // One request covers the whole academic year, without naming a month.
  expect(asked('GetCalendarEvents')).toEqual([
    { currentPage: 1, pageSize: 500, searchQuery: '', academicYearId: 'y1' },
  ]);
  screen.getByLabelText('Month, June');
  // 2025 and 2026 differ in the weekday on which a month begins, and so in the neighbouring days that fill its weeks.
  for (const [month, box, days] of [
    ['April', '2025 · 2082', 35],
    ['December', '2025 · 2082', 35],
    ['January', '2026 · 2082', 35],
    ['February', '2026 · 2082', 28],
    ['March', '2026 · 2082', 35],
    ['May', '2025 · 2082', 35],
    ['August', '2025 · 2082', 42],
  ] as const) {
    await choose(month);
    screen.getByText(box);
    // Day numbers are the texts of one or two digits. February 2026 begins on a Sunday and fills
    // exactly 28 cells; August 2025 begins on a Friday, so 5 + 31 days need six weeks, or 42
    // cells. The month is part of the comparison so that a failure names it.
    expect([month, screen.getAllByText(/^\d{1,2}$/).length]).toEqual([month, days]);
  }
});

// The academic year runs from 14 April 2025 up to 13 April 2026. The first two days lie within it
// and open their own month. 20 April 2026 lies after it, so June of the AD year in which it began
// shows instead.
test.each([
  ['2026-01-15', 'January', '2026 · 2082'],
  // The academic year ends in the month in which it began. On its last days the calendar must not open a year too early.
  ['2026-04-05', 'April', '2026 · 2082'],
  ['2026-04-20', 'June', '2025 · 2082'],
])('on %s the calendar opens at %s', async (day, month, box) => {
  // The clock has to be set before the view opens, since the first month is derived from it.
  setNow(`${day}T06:00:00Z`);
  await open(<CalendarView />);
  screen.getByLabelText(`Month, ${month}`);
  screen.getByText(box);
});

test('without an academic year it asks for no events and says why; a year without a first day counts as the present one', async () => {
  Object.assign(mockState, { year: null, error: new Error('The school has no academic year yet.') });
  const first = await open(<CalendarView />);
  screen.getByText('Current Year');
  expect(screen.getAllByText('—')).toHaveLength(3);
  expect(first.asked('GetCalendarEvents')).toEqual([]);
  screen.getByText('The school has no academic year yet.');
  await press('Try Again');
  expect(mockState.refetch).toHaveBeenCalled();
  // The first view has to go before the second one opens, or the text queries could find both.
  await first.unmount();

  // "soon" can't be read as a date, so months are taken from the present AD year: January shows
  // 2025, where a start in April would have given 2026.
  Object.assign(mockState, { year: { ...year, startDateAD: 'soon' }, error: undefined });
  await open(<CalendarView />);
  await choose('January');
  screen.getByText('2025 · 2082');
});

test('counts, names and shows the events on the day on which they start', async () => {
  // Three events start on 10 June, each written in a different form. At 11:45 "This morning" is
  // over and "Tonight" is still to come. "Some day" has no readable start, so it belongs to no
  // month.
  const events = [
    { title: 'Exam', startDate: ms('2025-06-10T17:00:00+05:45'), endDate: ms('2025-06-12T17:00:00+05:45') },
    { title: 'Race', startDate: '2025-06-10', eventTypeName: 'Sport', eventTypeColorCode: '#111111' },
    { title: 'Play', startDate: '2025-06-10T09:00:00', location: 'Hall', eventTypeName: 'Show', status: 'planned' },
    { title: 'This morning', startDate: ms('2025-06-05T08:00:00+05:45'), eventTypeName: 'A' },
    { title: 'Tonight', startDate: ms('2025-06-05T20:00:00+05:45'), eventTypeName: 'B' },
    { title: 'Next June', startDate: '2026-06-01', eventTypeName: 'C' },
    { title: 'Some day', startDate: '', eventTypeName: 'Sport' },
  ];
  await open(<CalendarView />, { GetCalendarEvents: () => listOf(events) });
  await screen.findByText('+1 more');
  // The three boxes count June's events of any year, all events, and at most four types.
  const counters = ['Month events', 'Year total', 'Types'].map(
    (label) =>
      screen
        .getByText(label)
        .parent?.children.map((text) => (typeof text === 'string' ? text : text.props.children))[0],
  );
  // Six events start in a June, one of them in 2026, and the seventh has no day. There are five
  // type names, of which "C" appears last and is cut off.
  expect(counters).toEqual([6, 7, 4]);
  expect(screen.queryByText('C')).toBeNull();

  // By start, "Tonight" comes first and two events of 10 June follow. "Exam", at 17:00, would be
  // the fourth.
  screen.getByText('Next 3');
  expect(screen.getAllByText('Jun 10')).toHaveLength(2);
  expect(screen.getAllByText('Jun 5')).toHaveLength(1);
  // Each event shows on its day, and the next three also under "Coming Up".
  expect(['Exam', 'Race', 'This morning', 'Tonight'].map((title) => screen.getAllByText(title).length)).toEqual([
    1, 2, 1, 2,
  ]);

  await fireEvent.press(screen.getAllByText('Play')[0]);
  screen.getByText('June 10th, 2025 at 09:00');
  screen.getByText('Hall');
  expect(screen.queryByText('Description')).toBeNull();
  for (const label of ['Category', 'Academic Year', 'Status']) screen.getAllByText(label);

  await press('Close');
  // A start given as a bare day shows without a time.
  await fireEvent.press(screen.getAllByText('Race')[0]);
  screen.getByText('June 10th, 2025');
});

test('events that could not be loaded are not counted as none', async () => {
  // The handler reads this variable at each request, so the new value assigned below reaches the
  // retry.
  let answer: object = new Error('down');
  await open(<CalendarView />, { GetCalendarEvents: () => answer });
  await screen.findByText('Failed to load events. Please try again.');
  expect(screen.getAllByText('—')).toHaveLength(3);
  answer = listOf([{ title: 'Race', startDate: '2025-06-10' }]);
  await press('Try Again');
  await screen.findAllByText('Race');
  expect(screen.queryByRole('alert')).toBeNull();
});

test('a principal adds an event, also on a day of the next month', async () => {
  mockState.role = 'Principal';
  const events: { title: string; startDate: string }[] = [];
  const { asked } = await open(<CalendarView />, {
    GetCalendarEvents: () => listOf(events),
    GetEventTypes: () => ({
      eventTypes: {
        success: true,
        message: null,
        eventTypes: [{ eventTypeId: 'sport', name: 'Sport', colorCode: null }],
      },
    }),
    // Storing puts the event into the list that the other handler returns, so it can only appear
    // if the view asks for the events again.
    CreateCalendarEvent: () => {
      events.push({ title: 'Race', startDate: '2025-07-05' });
      return { createCalanderEvent: { success: true, message: 'Done', calanderEvent: null } };
    },
  });
  // June 2025 begins on a Sunday and has 30 days, so its fifth week ends on Saturday, 5 July. That
  // day is the last cell of the grid.
  await press('Add event on Jul 5, 2025');
  screen.getByText('Add Event — Jul 5, 2025');
  await fireEvent.changeText(screen.getByPlaceholderText('Event title'), 'Race');
  await press('Create Event');
  await screen.findAllByText('Race');
  screen.getByText('Done');
  expect(screen.queryByText(/Add Event —/)).toBeNull();
  // No type was pressed: the first one counts by default.
  expect(asked('CreateCalendarEvent')[0]).toMatchObject({
    createCalanderEventInput: { title: 'Race', eventTypeId: 'sport', startDate: '2025-07-05', endDate: '2025-07-05' },
  });

  await press('Refresh');
  expect(mockState.refetch).toHaveBeenCalled();
  // The three requests are the one at opening, the one after storing and the one from "Refresh".
  expect(asked('GetCalendarEvents')).toHaveLength(3);
});
