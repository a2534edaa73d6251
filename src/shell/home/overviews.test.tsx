/*
 * Tests the homes of principals, administrators and management, which show figures of the whole
 * school. The answers come from openHome, where a field that is undefined or absent acts as a
 * broken connection. Two tests move a faked clock over midnight in Kathmandu, to see that the
 * figures of the day are asked for again and that old rates disappear. The others check how single
 * figures are coloured, worded or replaced when something is missing.
 */
import { act, render, screen } from '@testing-library/react-native';
import Users from 'lucide-react-native/icons/users';
import { StyleSheet } from 'react-native';
import { later, settled } from '@/common/testing';
import { AdminHomeScreen } from './AdminHomeScreen';
import { ManagementHomeScreen } from './ManagementHomeScreen';
import { OverviewCard, PrincipalHomeScreen } from './PrincipalHomeScreen';
import { openHome } from './testing';

/**
 * The administrator's page rounds 87.5 to "88%" and 66.6 to "67%", and shows the missing rate of
 * the teachers as "--".
 */
const summary = {
  totalStudents: 1234,
  totalTeachers: null,
  totalStaff: 5,
  courseCompletionPercentage: 66.6,
  todayStudentAttendanceRate: 87.5,
  todayTeacherAttendanceRate: null,
  pendingLeaveRequests: 1,
};

// The rows stand on both sides of the two limits, 80 and 60. The rate is compared as it is:
// rounded first, 79.9 would get the colour of 80.
test.each([
  [80, '#059669'],
  [79.9, '#D97706'],
  [60, '#D97706'],
  [59.9, '#DC2626'],
])("the principal's card colours a rate of %s per cent", async (rate, color) => {
  // The two keys name fields of the summary, from which the card takes its number and its rate.
  const stat = {
    label: 'Students',
    valueKey: 'totalStudents',
    subValueKey: 'todayStudentAttendanceRate',
    subLabel: 'present',
    icon: Users,
    tone: 'indigo',
    isRate: true,
  } as const;
  await render(<OverviewCard stat={stat} summary={{ ...summary, todayStudentAttendanceRate: rate }} loading={false} />);
  expect(screen.getByText('1,234')).toBeTruthy();
  // A style may be a nested list, so it is flattened before its colour is read.
  expect(StyleSheet.flatten(screen.getByText(`${rate}% present`).props.style).color).toBe(color);
});

// 17:00 UTC is 22:45 in Kathmandu. "2h ago" belongs to the first news item, from 15:00 UTC.
test('an administrator sees rounded numbers and the news of the day, which are asked for again after midnight', async () => {
  jest.useFakeTimers({ now: new Date('2027-01-04T17:00:00Z') });
  const item = (title: string, updatedAt: string | null) => ({ title, content: '', sourceUrl: '', updatedAt });
  const news = {
    notifiedNews: [item('First', '2027-01-04T15:00:00Z'), item('Second', null)],
    sentNews: [item('Third', null), item('Fourth', null)],
    notificationStatus: null,
  };
  const answers = { getPrincipalDashboardSummary: summary, getNotificationWithStatus: news };
  const { requests } = await openHome(<AdminHomeScreen />, answers);
  for (const text of ['1234', '88% present', '-- present', '67%', '1 request need review', 'Third', '2h ago'])
    expect(await screen.findByText(text)).toBeTruthy();
  // The sent news follows the notified news up to "Third"; the fourth item no longer appears.
  expect(screen.queryByText('Fourth')).toBeNull();

  await act(() => jest.advanceTimersByTime(2 * 3_600_000));
  // Only the requests with a date count, and there must be exactly two. After the two hours it is
  // 00:45 on the 5th in Kathmandu but still the 4th in UTC, so the second date has to follow the
  // local day. 24 is the length of a full ISO time.
  const dates = requests.flatMap(([, variables]) => ('date' in variables ? [String(variables.date)] : []));
  expect(dates.map((date) => [date.length, date.slice(0, 10)])).toEqual([
    [24, '2027-01-04'],
    [24, '2027-01-05'],
  ]);
  jest.useRealTimers();
});

test.each([PrincipalHomeScreen, AdminHomeScreen])(
  "yesterday's attendance doesn't read as today's while the line is dead, and the other numbers stay",
  async (Home) => {
    // 23:50 in Kathmandu
    jest.useFakeTimers({ now: new Date('2027-01-04T18:05:00Z') });
    // While this promise is open, the summary stays unanswered. Undefined holds nothing up.
    let pause: Promise<unknown> | undefined;
    let found: object | undefined = { ...summary, totalStudents: 612 };
    const { client } = await openHome(<Home />, {
      // A getter, so that every request waits for the current pause. `found` is read only after
      // the wait, and undefined then breaks the connection.
      get getPrincipalDashboardSummary() {
        return Promise.resolve(pause).then(() => found);
      },
    });
    /** Reloads everything, with time for the page to show that it does so. */
    async function reload() {
      // The order matters: the pause is set before the request goes out, and lifted only after
      // `act` has let the page draw itself as loading.
      const until = later({});
      pause = until.promise;
      // The refetch is not awaited, since it can't end before until.come() below; waiting for it
      // here would hang.
      await act(async () => void client.refetchObservableQueries());
      until.come();
      await settled();
    }
    // The pattern fits 87.5 as well as a rounded 88, so it serves both homes.
    await screen.findByText(/^8\d.*present/);
    found = undefined;
    await reload();
    // Still the same day: a failed reload leaves the rate where it is.
    screen.getByText(/^8\d.*present/);

    // Eight hours after 23:50 it is 07:50 of the next day. The rate has to go, but 612 students
    // are no matter of a day and stay.
    await act(() => jest.advanceTimersByTime(8 * 3_600_000));
    await reload();
    expect(screen.queryByText(/^8\d.*present/)).toBeNull();
    screen.getByText('612');
    found = { ...summary, todayStudentAttendanceRate: 91 };
    await reload();
    await screen.findByText(/^91.*present/);
    jest.useRealTimers();
  },
);

/**
 * A complete answer for the details of a school; what a test passes comes last and wins over the
 * defaults.
 */
const school = (details: object) => ({
  success: true,
  message: null,
  data: {
    schoolId: '1',
    schoolName: 'Himal School',
    schoolLogo: null,
    schoolEmail: '',
    schoolPhone: '01-4480000',
    schoolCity: '',
    schoolState: '',
    schoolCompleteAddress: '',
    schoolWebsite: '',
    schoolCode: '',
    schoolMedium: '',
    schoolLevel: '',
    principalName: '',
    schoolType: '',
    ...details,
  },
});
const people = {
  getAllTeachers: { teachers: [], totalCount: 40 },
  getAllStaffs: { success: true, message: null, totalStaffs: 7, totalPages: 7, staffList: [] },
};

// Accounts count first. With none of them, a name in the school's details still makes one
// principal, and no name makes 0. If the accounts can't be loaded and there is no name, the number
// is unknown.
test.each([
  [0, 'Hari Joshi', 'Principal: 1'],
  [2, 'Hari Joshi', 'Principal: 2'],
  [0, '', 'Principal: 0'],
  [undefined, '', 'Principal: unknown'],
])(
  'with %s accounts of principals and the name "%s", management reads "%s"',
  async (totalCount, principalName, count) => {
    // Spreading `false` adds no field, so in the last row the request for the principals fails.
    await openHome(<ManagementHomeScreen />, {
      ...people,
      getSchoolDetails: school({ principalName }),
      ...(totalCount !== undefined && { getAllPrincipals: { principals: [], totalCount } }),
    });
    expect(await screen.findByRole('button', { name: count })).toBeTruthy();
    expect(screen.getByRole('button', { name: 'Teachers: 40' })).toBeTruthy();
    expect(screen.getByRole('button', { name: 'Staff: 7' })).toBeTruthy();
    expect(screen.getByText('01-4480000')).toBeTruthy();
    // The email is empty, so its line is left out, while the phone number is shown.
    expect(screen.queryByText('Email')).toBeNull();
  },
);
