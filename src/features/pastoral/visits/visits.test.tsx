import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { open, press, said, setNow } from '@/common/classes/testing';
import { setZone } from '@/common/testing';
import { HomeVisitScreen } from './HomeVisitScreen';
import { readVisitTime, showVisitTime, writeVisitTime } from './visitTime';

test('the time of a visit means the time in Nepal in every time zone, and an incomplete or impossible one is refused', () => {
  setZone('America/New_York');
  expect(readVisitTime('2024-07-17T14:05')?.toISOString()).toBe('2024-07-17T08:20:00.000Z');
  expect(readVisitTime('२०२४-०७-१७T१४:०५')?.toISOString()).toBe('2024-07-17T08:20:00.000Z');
  expect(readVisitTime(' 2024-7-17 9:05:30 ')?.toISOString()).toBe('2024-07-17T03:20:30.000Z');
  expect(writeVisitTime(new Date('2024-07-17T03:20:30.000Z'))).toBe('2024-07-17T09:05');
  for (const text of ['2024-07-17', '17 July', '2024-02-30T10:00', '2024-07-17T24:00', '2024-07-17T10:60', ''])
    expect([text, readVisitTime(text)]).toEqual([text, null]);
  expect(showVisitTime('2024-07-17T08:20:00.000Z')).toBe('7/17/2024, 2:05:00 PM');
  setZone('Asia/Kathmandu');
});

const person = (name: string, more: object = {}) => ({ id: name, name, generatedId: null, phone: null, ...more });
const visit = (number: number, status: string) => ({
  __typename: 'HomeVisitDto',
  homeVisitId: `${number}`,
  visitedAt: '2024-07-17T08:20:00.000Z',
  address: `House ${number}`,
  status,
  suggestion: null,
  feedback: null,
  issue: `Issue ${number}`,
  internalFollowUpNote: null,
  recordedByAuthId: 'sita',
  recordedByRole: 'Teacher',
  recorderName: 'Sita',
  createdAt: null,
  updatedAt: null,
  students: [],
  parents: [person('Maya')],
  attachments: [],
  statusHistory: [],
});

test('a visit is sent with the chosen student and parent, and the next form is empty', async () => {
  setNow('2025-01-05T04:00:00Z');
  const { asked } = await open(<HomeVisitScreen />, {
    SearchHomeVisitPeople: ({ input }) => {
      const { search } = input as { search: string };
      const students = ['Anu', 'Om']
        .filter((name) => name.includes(search))
        .map((name) => person(name, { className: '5', sectionName: 'A' }));
      const people = { students, parents: [person('Maya')], studentTotal: students.length, parentTotal: 1 };
      return { searchHomeVisitPeople: people };
    },
    GetMyHomeVisits: () => ({
      getMyHomeVisits: { visits: [visit(1, 'IN_PROGRESS'), visit(2, 'CLOSED')], total: 2 },
    }),
    CreateHomeVisit: () => ({ createHomeVisit: { success: true, message: 'Stored.', visit: null } }),
  });
  const type = (label: string, text: string) => fireEvent.changeText(screen.getByLabelText(label), text);
  const save = () => press('Save home visit');
  await screen.findByText('Om');
  await save();
  await press(/Om/, 'checkbox');
  await press(/Anu/, 'checkbox');
  await type('Search students', 'Anu ');
  await act(async () => jest.advanceTimersByTime(300));
  await waitFor(() => expect(screen.queryByRole('checkbox', { name: /Om/ })).toBeNull());
  await press('Remove Om');
  screen.getByText('Set location for Anu');
  await press('Parents (0)', 'radio');
  await press(/Maya/, 'checkbox');
  await save();
  await type('Address', ' Behind the mill ');
  await save();
  await type('Issue', ' Two hours on foot ');
  for (const text of ['5 January', '2081-09-20T17:00']) {
    await type('Visit date and time', text);
    await save();
  }
  expect(said).toEqual([
    'Select people: Select at least one student or parent.',
    'Address required: Enter the home visit address.',
    'Add visit notes: Enter a suggestion, feedback, or issue.',
    'Invalid date: Use a valid date and time.',
    'Invalid date: Write the day by the English calendar, such as 2025-01-05T09:45.',
  ]);
  await type('Visit date and time', '2025-01-04T17:00');
  await save();
  await waitFor(() => expect(said[5]).toBe('Home visit saved: The visit is available for admin follow-up.'));
  const input = {
    studentIds: ['Anu'],
    parentIds: ['Maya'],
    visitedAt: '2025-01-04T11:15:00.000Z',
    address: 'Behind the mill',
    suggestion: null,
    feedback: null,
    issue: 'Two hours on foot',
    imageFileIds: [],
  };
  expect(asked('CreateHomeVisit')).toEqual([{ input }]);
  expect(asked('SearchHomeVisitPeople').map(({ input }) => (input as { search: string }).search)).toEqual(
    expect.arrayContaining(['', 'Anu']),
  );
  screen.getByRole('radio', { name: 'Parents (0)', checked: true });
  expect(screen.getByLabelText('Visit date and time').props.value).toBe('2025-01-05T09:45');
  expect(screen.getByLabelText('Search parents').props.value).toBe('Anu ');

  await type('Address', 'Below the school');
  await press('Clear');
  expect(screen.getByLabelText('Address').props.value).toBe('');

  // Only one visit is unfolded at a time.
  await fireEvent.press(screen.getByText('House 1'));
  screen.getByText('IN PROGRESS');
  screen.getByText('Issue 1');
  await fireEvent.press(screen.getByText('House 2'));
  screen.getByText('Issue 2');
  expect(screen.queryByText('Issue 1')).toBeNull();
});
