/*
 * Renders the menu screens with prepared answers and checks the texts that a person would see.
 * openHome puts each screen on display with the answers and the account, and the helper `texts`
 * then lists what matches a pattern. Because the lists are compared whole, a test proves the order
 * of the texts and the absence of others at once.
 */
import { screen } from '@testing-library/react-native';
import { press } from '@/common/testing';
import { AuthContext } from '@/core/auth';
import { openHome } from '../home/testing';
import { AdminMenuScreen } from './AdminMenuScreen';
import { ParentMenuScreen } from './ParentMenuScreen';
import { StaffMenuScreen } from './StaffMenuScreen';
import { StaffProfileScreen } from './StaffProfileScreen';
import { StudentMenuScreen } from './StudentMenuScreen';

/**
 * The account behind most tests; some spread it and replace single fields, so a change here shows
 * up in their expected texts.
 */
const user = { id: 'u1', name: 'Gita', email: 'gita@x.example' };
/** A record in which all fields that are not given are null. */
const record = (known: object) =>
  new Proxy(known, { get: (all, name) => Reflect.get(all, name) ?? null, has: () => true });
/**
 * Joins the pieces of a text, since JSX such as `ID · {id}` gives several children. queryAllByText
 * returns an empty list when nothing matches, so a pattern may also name texts that must not
 * appear.
 */
const texts = (pattern: RegExp) => screen.queryAllByText(pattern).map((text) => text.children.join(''));

test('a student whose record could not be loaded can try again, and sees the features that the school uses first', async () => {
  // There is no answer for the student's details yet, which brings up the error view.
  const answers: Record<string, unknown> = { getSchoolServices: ['VORTANIS-library', 'VORTANIS-lunch_2'] };
  await openHome(<StudentMenuScreen />, answers, { user });
  await screen.findByText('Something went wrong');
  expect(screen.getByRole('button', { name: 'Sign Out' })).toBeTruthy();
  // Changes the same object that openHome was given, before the retry is pressed; a new object
  // would never reach the screen.
  answers.getStudentPersonalDetails = record({ firstName: 'Ram Bahadur', lastName: 'Thapa', class: '8' });
  await press('Try Again');
  expect(await screen.findByText('Ram Bahadur Thapa')).toBeTruthy();
  // One "Class 8" is the line of the card, and the two dashes are the section and the roll number.
  // No ID is listed, as the pill is left out without one.
  expect(texts(/^(Class 8|—|ID.*)$/)).toEqual(['Class 8', '—', '—']);
  expect(texts(/^(Curriculum|Results|Attendance|Library|Lunch|Assignments)$/)).toEqual([
    'Library',
    'Lunch',
    'Curriculum',
    'Results',
    'Attendance',
    'Assignments',
  ]);
});

test('a student of whom the school has no record yet sees the whole menu', async () => {
  await openHome(<StudentMenuScreen />, { getSchoolServices: [], getStudentPersonalDetails: null }, { user });
  expect(await screen.findByText('Student')).toBeTruthy();
  // 'Class' and 'Roll No.' are in the pattern but not in the result: without a record the strip is
  // gone, and so is the error.
  expect(texts(/^(Class|Roll No.|Curriculum|My Profile|Sign Out|Something.*)$/)).toEqual([
    'Curriculum',
    'My Profile',
    'Sign Out',
  ]);
});

test('a line that is missing in the record of a parent comes from the account, and "Log Out" asks nothing', async () => {
  const getParentDetailsByAuthId = {
    success: true,
    message: '',
    data: record({ guardianName: 'Hari Thapa', guardianEmail: '', students: [] }),
  };
  const logout = jest.fn();
  // The inner AuthContext replaces the account for this screen, so that `logout` can be a mock;
  // `as never` lets it hold just the two fields the screen uses.
  await openHome(
    <AuthContext value={{ userDetails: user, logout } as never}>
      <ParentMenuScreen />
    </AuthContext>,
    { getParentDetailsByAuthId },
  );
  expect(await screen.findByText('Hari Thapa')).toBeTruthy();
  expect(screen.getByText('gita@x.example')).toBeTruthy();
  await press('Log Out');
  // One press is enough for the call, so no question can stand in between.
  expect(logout).toHaveBeenCalledTimes(1);
});

test.each([
  [{ role: 'Staff', name: '', email: 'ram@x.example' }, ['Staff Member', 'STAFF', 'ram@x.example']],
  [{ role: 'Admin', name: null, email: null }, ['Admin Member', 'ADMIN']],
  [{ role: 'superAdmin', name: 'Ram', email: null }, ['Ram', 'STAFF']],
])('the card in the menu of the staff for %j', async (more, card) => {
  await openHome(<StaffMenuScreen />, {}, { user: { ...user, ...more } });
  // Takes one text more than the card should have. For the second case that is three, and 'Home
  // Visits' in third place proves that a missing e-mail adds no text.
  expect(texts(/./).slice(0, card.length + 1)).toEqual([...card, 'Home Visits']);
});

test('the profile of the staff shows the account, with a dash for what is missing', async () => {
  const known = { role: 'Staff', email: null, schoolName: 'Himal Public School' };
  await openHome(<StaffProfileScreen />, {}, { user: { ...user, ...known } });
  expect(texts(/./)).toEqual(['Name', 'Gita', 'Role', 'Staff', 'E-mail', '—', 'School', 'Himal Public School']);
});

test('an administrator sees the modules of the school, and the settings always', async () => {
  await openHome(<AdminMenuScreen />, { getSchoolServices: ['VORTANIS-students-list_7', 'VORTANIS-hostel'] }, { user });
  await screen.findByText('Student Module');
  // Teacher Module and Tasks are in the pattern and must stay away, as the school's services don't
  // name them. The ending "_7" doesn't keep the Student Module from being found.
  expect(texts(/^(Student Module|Teacher Module|Hostel|Tasks|Settings|Privacy Policy)$/)).toEqual([
    'Student Module',
    'Hostel',
    'Settings',
    'Privacy Policy',
  ]);
});
