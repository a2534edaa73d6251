import { View } from 'react-native';
import { useAuth } from '@/core/auth';
import { FailureCard } from '@/ui/ErrorScreen';
import { firstText, joinParts } from '@/ui/text';
import { Colors, Radius, RoleColors, Spacing } from '@/ui/tokens';
import { Logo, Photo } from './Photo';
import { RoleTopBar } from './RoleTopBar';
import { useGuardianRecord, usePrincipalRecord, useStudentRecord, useTeacherRecord } from './records';
import type { SchoolUser } from './SchoolIdentityHeader';

export function TopBar() {
  const { record } = useStudentRecord('cache-and-network');
  const { primary, light } = RoleColors.Student;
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
      person={person}
      picture={
        <Photo uri={record?.photoUrl} initials="" color={primary} background={light}>
          <Logo name="" size={34} />
        </Photo>
      }
      profile="/(mainScreen)/profile"
      settings="/(mainScreen)/settings"
      bell="/(mainScreen)/notifications"
    />
  );
}

/** In the place of a bar; the tabs below stay in use. */
const Failed = ({ onRetry }: { onRetry: () => unknown }) => (
  <FailureCard onRetry={onRetry} style={{ margin: Spacing.base }} />
);

export function TopBarParents() {
  const { record, error, refetch } = useGuardianRecord('cache-and-network');
  if (!record && error) return <Failed onRetry={refetch} />;
  const person = record && { name: record.guardianName, line: record.guardianEmail };
  return <RoleTopBar colors="Parent" person={person} settings="/(parentScreen)/settings" />;
}

export function TopBarTeacher() {
  const { record, error, refetch } = useTeacherRecord('cache-and-network');
  if (!record && error) return <Failed onRetry={refetch} />;
  return (
    <RoleTopBar
      colors="Teacher"
      person={record && { name: record.fullName, line: record.email, photo: record.photoUrl }}
      profile="/(teacherScreen)/profile"
      settings="/(teacherScreen)/settings"
    />
  );
}

export function TopBarPrincipal() {
  const { record, error, refetch } = usePrincipalRecord('cache-and-network');
  if (!record && error) return <Failed onRetry={refetch} />;
  const person = record && { name: record.fullName, line: record.email };
  return <RoleTopBar colors="Principal" person={person} settings="/(principalScreen)/settings" />;
}

/** Administrators may work in the shell of the staff. */
export const staffWord = (role: string | null | undefined) => (role === 'Admin' ? 'Admin' : 'Staff');

export function TopBarStaff() {
  const { userDetails: user } = useAuth();
  const role = staffWord(user?.role);
  const person = user && { name: firstText(user.name, `${role} Member`), line: firstText(user.email, role) };
  return <RoleTopBar colors={role} person={person} settings="/(staffScreen)/settings" />;
}

export function TopBarAdmin() {
  const user = useAuth().userDetails as SchoolUser | null;
  return (
    <RoleTopBar
      colors="Admin"
      person={user && { name: firstText(user.name, user.email, 'Admin'), line: user.email }}
      picture={
        <View style={{ borderRadius: Radius.md, overflow: 'hidden', backgroundColor: Colors.surfaceAlt }}>
          <Logo uri={user?.schoolLogo} name="" size={44} />
        </View>
      }
      settings="/(adminTabs)/settings"
    />
  );
}
