import { useApolloClient } from '@apollo/client/react';
import CalendarDays from 'lucide-react-native/icons/calendar-days';
import CircleAlert from 'lucide-react-native/icons/circle-alert';
import Users from 'lucide-react-native/icons/users';
import { ScrollView } from 'react-native';
import { GET_STUDENT_DETAILS_BY_PARENT } from '@/api/parent';
import { RefreshControl } from '@/platform/RefreshControl';
import { ChildCard } from '@/shell/ChildCard';
import { usePress } from '@/ui/Button';
import { explain, useAsk } from '@/ui/data';
import { Placeholder } from '@/ui/Placeholder';
import { Colors, RoleColors, Spacing } from '@/ui/tokens';
import { GET_STUDENT_DUAL_TODAY } from '../documents';
import { StudentDualTodayCard } from './StudentDualTodayCard';

const { primary } = RoleColors.Parent;

/** The parent's children with their day at school; each opens the months of the child. */
export function ParentAttendanceScreen() {
  const { data, error, refetch } = useAsk({ query: GET_STUDENT_DETAILS_BY_PARENT, fetchPolicy: 'network-only' });
  const client = useApolloClient();
  const [refresh, refreshing] = usePress(() =>
    client.refetchQueries({ include: [GET_STUDENT_DETAILS_BY_PARENT, GET_STUDENT_DUAL_TODAY] }),
  );
  const children = data?.getStudentDetailsByParent?.data ?? [];
  if (!data)
    return error ? (
      <Placeholder
        icon={CircleAlert}
        text={`Error fetching student data: ${explain(error)}`}
        color={primary}
        onRetry={refetch}
      />
    ) : (
      <Placeholder text="Loading student details..." color={primary} />
    );
  return (
    <ScrollView
      style={{ backgroundColor: Colors.background }}
      contentContainerStyle={{ flexGrow: 1, gap: Spacing.base, padding: Spacing.base }}
      refreshControl={
        <RefreshControl refreshing={refreshing} onRefresh={refresh} tintColor={primary} colors={[primary]} />
      }
    >
      {children.map((child) => (
        <ChildCard
          key={child.studentId}
          child={child}
          route={`/(parentScreen)/attendance/${encodeURIComponent(child.studentId ?? '')}`}
          action={{ icon: CalendarDays, text: 'View Attendance' }}
        >
          <StudentDualTodayCard studentId={child.studentId ?? ''} />
        </ChildCard>
      ))}
      {children.length ? null : (
        <Placeholder
          icon={Users}
          title="No Students Found"
          text="Please contact your school administrator to link your account with a student."
        />
      )}
    </ScrollView>
  );
}
