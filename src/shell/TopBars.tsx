/*
 * Turns the signed-in person's data into the props of one shared RoleTopBar, with a variant for
 * each kind of user. The student, parent, teacher and principal bars read a record through a query
 * hook and hand its state on as `asked`. The staff and admin bars take the account straight from
 * useAuth, so they have no `asked` to pass. While the record or account is missing, `person` is
 * that same empty value, so RoleTopBar must accept it.
 */
import { View } from 'react-native';
import { useGuardianRecord, usePrincipalRecord, useStudentRecord, useTeacherRecord } from '@/common/people/records';
import { useAuth } from '@/core/auth';
import { Logo } from '@/ui/Logo';
import { Photo } from '@/ui/Photo';
import { firstText, initials, joinParts } from '@/ui/text';
import { Colors, Radius, RoleColors } from '@/ui/tokens';
import { RoleTopBar } from './RoleTopBar';
import type { SchoolUser } from './SchoolIdentityHeader';

export function TopBar() {
  const { record, failed } = useStudentRecord('cache-and-network');
  // The roll number is tested first so that a missing one does not become "Roll undefined". With
  // class "8", section "B" and roll number 12, the line reads "8 · B · Roll 12".
  const person = record && {
    name: record.firstName,
    line: joinParts(
      [record.class, record.sectionName, record.studentRollNumber && `Roll ${record.studentRollNumber}`],
      ' · ',
    ),
    photo: record.photoUrl,
  };
  return (
    <RoleTopBar
      colors="Student"
      // A person who has just registered has no record yet, so the bar shows the account and no "Try Again".
      asked={{ failed }}
      person={person}
      picture={(look) => (
        <Photo {...look}>
          <Logo name="" size={34} />
        </Photo>
      )}
      profile="/(mainScreen)/profile"
      settings="/(mainScreen)/settings"
      bell="/(mainScreen)/notifications"
    />
  );
}

export function TopBarParents() {
  // `asked` is everything the hook returns except the record, so a field added to the hook reaches
  // the bar as well.
  const { record, ...asked } = useGuardianRecord('cache-and-network');
  const person = record && { name: record.guardianName, line: record.guardianEmail };
  return <RoleTopBar colors="Parent" asked={asked} person={person} settings="/(parentScreen)/settings" />;
}

export function TopBarTeacher() {
  const { record, ...asked } = useTeacherRecord('cache-and-network');
  return (
    <RoleTopBar
      colors="Teacher"
      asked={asked}
      person={record && { name: record.fullName, line: record.email, photo: record.photoUrl }}
      picture={(look) => <Photo {...look} ring={{ borderWidth: 2, borderColor: RoleColors.Teacher.gradient[1] }} />}
      profile="/(teacherScreen)/profile"
      settings="/(teacherScreen)/settings"
    />
  );
}

export function TopBarPrincipal() {
  const { record, ...asked } = usePrincipalRecord('cache-and-network');
  const person = record && { name: record.fullName, line: record.email };
  return <RoleTopBar colors="Principal" asked={asked} person={person} settings="/(principalScreen)/settings" />;
}

/** The word for the person's role in the tabs of the staff. Administrators may use these tabs too. */
export const staffWord = (role: string | null | undefined) => (role === 'Admin' ? 'Admin' : 'Staff');

export function TopBarStaff() {
  const { userDetails: user } = useAuth();
  // The word serves as the colour key and also as a fallback text: without a name and an email, a
  // staff account shows "Staff Member" above "Staff".
  const role = staffWord(user?.role);
  const person = user && {
    name: firstText(user.name, `${role} Member`),
    line: firstText(user.email, role),
    initial: initials(user.name, { words: 1, fallback: 'S' }),
  };
  return <RoleTopBar colors={role} person={person} squareMenuButton settings="/(staffScreen)/settings" />;
}

export function TopBarAdmin() {
  // The cast only tells TypeScript that the account may carry the school's logo. Nothing is
  // checked at run time, hence the `?.` where the logo is read.
  const user = useAuth().userDetails as SchoolUser | null;
  return (
    <RoleTopBar
      colors="Admin"
      person={user && { name: firstText(user.name, user.email, 'Admin'), line: user.email }}
      picture={() => (
        <View style={{ borderRadius: Radius.md, overflow: 'hidden', backgroundColor: Colors.surfaceAlt }}>
          <Logo uri={user?.schoolLogo} name="" size={44} />
        </View>
      )}
      settings="/(adminTabs)/settings"
    />
  );
}
