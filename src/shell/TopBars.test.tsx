/*
 * Runs the role bars against canned answers: the names they show, the account menu, a broken
 * photo, a missing record and the sheet of notices. `openHome` takes the answers by the name of
 * their query field, and the signed-in user. Tests that need a different answer later change the
 * same `answers` object before they press "Try Again". `openRoute` is a mock, so navigation is
 * checked by the route it was given.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { Image, Text } from 'react-native';
import { openRoute } from '@/common/openRoute';
import { press } from '@/common/testing';
import { AuthContext } from '@/core/auth';
import { openTappedNotification } from '@/core/notifications';
import { DataYears } from '@/data/ask';
import { Tones } from '@/ui/tokens';
import { retryPictures } from '@/ui/useBroken';
import { openHome } from './home/testing';
import { TopBar, TopBarAdmin, TopBarParents, TopBarStaff, TopBarTeacher } from './TopBars';

jest.mock('@/common/openRoute', () => ({ openRoute: jest.fn() }));
jest.mock('./settings/YearSwitcher', () => ({ YearSwitcher: () => null }));
// Keeps a route opened in one test from satisfying `toHaveBeenLastCalledWith` in the next.
beforeEach(() => jest.mocked(openRoute).mockClear());

const user = { id: 'u1', name: 'Ram Thapa', email: 'ram@school.example', role: 'Teacher' };
const answer = (data: object | null) => ({ success: true, message: null, data });
/** A record with all fields that the answer needs: those that are not given are null. */
const filled = (known: object) =>
  new Proxy(known, { get: (_, name) => Reflect.get(known, name) ?? null, has: () => true });
const teacher = filled({ fullName: 'Sita Sharma', email: 'sita@school.example', photoUrl: 'https://x/sita.jpg' });

const notice = (noticeId: string, more: object) =>
  filled({ noticeId, title: `Notice ${noticeId}`, content: '', ...more });

// The second text of each pair is the word for the role: "superAdmin" is shown as "Staff", and a
// missing name falls back to the role or to the email.
test.each([
  ['a member of staff', <TopBarStaff key="" />, { role: 'Staff', name: '' }, ['Staff Member', 'Staff']],
  ['an administrator among the staff', <TopBarStaff key="" />, { role: 'Admin', name: '' }, ['Admin Member', 'Admin']],
  ['a "superAdmin" among the staff', <TopBarStaff key="" />, { role: 'superAdmin' }, ['Ram Thapa', 'Staff']],
  ['an administrator without a name', <TopBarAdmin key="" />, { name: null }, ['ram@school.example', 'Admin']],
])('the bar names %s', async (_, bar, more, texts) => {
  await openHome(bar, {}, { user: { ...user, ...more } });
  // Compares all the texts on the bar, so an extra one, such as a failure message, fails the test
  // too.
  expect(screen.getAllByText(/./).map((text) => text.children.join(''))).toEqual(texts);
});

test('a teacher opens the profile and signs out from the account menu', async () => {
  const logout = jest.fn();
  // Provides the account directly, because the test has to count the calls of `logout`.
  await openHome(
    <AuthContext value={{ userDetails: user, logout } as never}>
      <TopBarTeacher />
    </AuthContext>,
    { getTeacherProfileDetails: answer(teacher) },
  );
  await screen.findByText('Sita Sharma');
  await press('Account menu');
  expect(screen.getByText('sita@school.example')).toBeTruthy();
  await press('Profile');
  expect(openRoute).toHaveBeenLastCalledWith('/(teacherScreen)/profile');
  // Choosing a row closes the menu, which is why it is opened again for signing out.
  expect(screen.queryByText('Sign Out')).toBeNull();

  await press('Account menu');
  await press('Sign Out');
  expect(logout).toHaveBeenCalledTimes(1);
  expect(screen.queryByText('Sign Out')).toBeNull();
});

test('a photo that cannot be loaded is replaced by the initial, until a refresh brings it', async () => {
  const view = await openHome(<TopBarTeacher />, { getTeacherProfileDetails: answer(teacher) }, { user });
  await screen.findByText('Sita Sharma');
  const photos = () => view.root?.queryAll((part) => part.props.source?.uri === 'https://x/sita.jpg') ?? [];
  // Includes letters that are hidden from accessibility, which the query would otherwise leave
  // out.
  const initials = () => screen.queryAllByText('S', { includeHiddenElements: true });
  expect([photos().length, initials().length]).toEqual([1, 0]);
  await fireEvent(photos()[0] as never, 'error');
  await press('Account menu');
  // The two initials are those of the bar and of the menu: the bar passes the menu no address for
  // a photo that has failed.
  expect([photos().length, initials().length]).toEqual([0, 2]);
  // The first retry fails and the second succeeds, so the initials have to survive one refresh and
  // give way at the next.
  const ask = jest.spyOn(Image, 'prefetch').mockRejectedValueOnce(new Error('offline')).mockResolvedValue(true);
  await act(async () => retryPictures());
  expect([photos().length, initials().length]).toEqual([0, 2]);
  await act(async () => retryPictures());
  expect([photos().length, initials().length]).toEqual([2, 0]);
  // One attempt per retry, although the photo has two places on the screen.
  expect(ask.mock.calls).toEqual(Array(2).fill(['https://x/sita.jpg']));
});

// All three kinds of answer count as failed, and that is enough for the bar to appear with the
// account's name instead of the grey blocks.
test.each([
  ['that never comes', undefined],
  ['that the server refuses', new Error('No')],
  ['without a person', answer(null)],
])('a bar with a record %s shows the account with its menu, and can ask again', async (_, getParentDetailsByAuthId) => {
  const answers: Record<string, unknown> = { getParentDetailsByAuthId };
  await openHome(<TopBarParents />, answers, { user });
  await screen.findByText('Something went wrong');
  expect(screen.getByText('Ram Thapa')).toBeTruthy();
  await press('Account menu');
  // Once in the bar and once in the menu.
  expect(screen.getAllByText('Ram Thapa')).toHaveLength(2);
  await press('Settings');
  // Changes the object that `openHome` already holds, so the next request gets this record.
  answers.getParentDetailsByAuthId = answer(filled({ guardianName: 'Gita Thapa', students: [] }));
  await press('Try Again');
  expect(await screen.findByText('Gita Thapa')).toBeTruthy();
});

test('the menu stays open while the bar waits for the record of another year', async () => {
  function Years() {
    const [change, setChange] = useState(0);
    return (
      <DataYears value={String(change)}>
        <TopBarTeacher />
        <Text onPress={() => setChange(1)}>Other year</Text>
      </DataYears>
    );
  }
  await openHome(<Years />, { getTeacherProfileDetails: answer(teacher) }, { user });
  await screen.findByText('Sita Sharma');
  await press('Account menu');
  await fireEvent.press(screen.getByText('Other year'));
  // The old year's name must not linger while the new record is on its way. The bar falls back to
  // the account because it was shown before; the grey blocks in its place would have taken the
  // menu away.
  expect(screen.queryByText('Sita Sharma')).toBeNull();
  expect(screen.getByText('Sign Out')).toBeTruthy();
});

test('a tapped push message opens the sheet of notices, also for students, whose bell opens a page', async () => {
  const student = filled({ firstName: 'Asha' });
  // The student's record is given bare, without the `success` and `data` around it that the
  // teacher's has.
  await openHome(<TopBar />, { getStudentPersonalDetails: student, getStudentNotification: answer([]) }, { user });
  // Changes the store from outside React, so `act` is needed for the bar to render the open sheet.
  // The bell is never pressed.
  await act(async () => openTappedNotification({ title: 'Fees', body: null }, 'fees'));
  expect(await screen.findByText("You're all caught up!")).toBeTruthy();
  await press('Close');
  expect(screen.queryByText("You're all caught up!")).toBeNull();
});

test('the sheet of notices shows their priority and age, and leads to the list of all', async () => {
  // Fixes the present at 12:00, so a notice of 11:01 is 59 minutes old.
  jest.useFakeTimers({ now: new Date('2027-01-05T12:00:00Z') });
  const answers: Record<string, unknown> = { getTeacherProfileDetails: answer(teacher) };
  await openHome(<TopBarTeacher />, answers, { user });
  await screen.findByText('Sita Sharma');
  await press('Notifications');
  // No answer for the notices has been given yet, so the first request fails; the sheet must not
  // pass that off as an empty list.
  await screen.findByText('Something went wrong');
  expect(screen.queryByText("You're all caught up!")).toBeNull();

  answers.getStudentNotification = answer([
    notice('1', { priority: 'HIGH', category: 'Exam', createdAt: '2027-01-05T11:01:00Z' }),
    notice('2', { createdAt: null }),
  ] as never);
  await press('Try Again');
  await screen.findByText('Notice 1');
  expect(screen.getByText('59m ago')).toBeTruthy();
  expect(screen.getByText('Exam')).toHaveStyle({ color: Tones.rose.icon });
  // Counts both notices, also the one without a date.
  expect(screen.getByLabelText('2 notifications')).toBeTruthy();
  await press('View all');
  expect(openRoute).toHaveBeenLastCalledWith('/(teacherScreen)/notices');
  // Leaving for the full list closes the sheet as well.
  expect(screen.queryByText('Notice 1')).toBeNull();
  jest.useRealTimers();
});
