/*
 * Lists the parent's children, each in a card that leads to the child's months. `useChildren` asks
 * the server when the screen opens, and each card asks for its own day through
 * `StudentDualTodayCard`. Pulling the page down repeats both kinds of query.
 */
import { useApolloClient } from '@apollo/client/react';
import CalendarDays from 'lucide-react-native/icons/calendar-days';
import Users from 'lucide-react-native/icons/users';
import { GET_STUDENT_DETAILS_BY_PARENT } from '@/api/parent';
import { ChildCard } from '@/common/people/ChildCard';
import { useChildren } from '@/common/people/children';
import { explain, Outdated } from '@/data/ask';
import { ErrorScreen } from '@/ui/ErrorScreen';
import { Page } from '@/ui/Page';
import { Placeholder } from '@/ui/Placeholder';
import { GET_STUDENT_DUAL_TODAY } from '../documents';
import { StudentDualTodayCard } from './StudentDualTodayCard';

/** The parent's children, with the times at which they came to school and left today. A press opens the child's months. */
export function ParentAttendanceScreen() {
  const { children, ...asked } = useChildren({ fetchPolicy: 'network-only' });
  const client = useApolloClient();
  // The queries for the day belong to the cards, so they are reached through the client. Naming
  // the document repeats it for each card on the screen, whatever its student.
  const reload = () => client.refetchQueries({ include: [GET_STUDENT_DETAILS_BY_PARENT, GET_STUDENT_DUAL_TODAY] });
  if (asked.failed)
    return <ErrorScreen text={`Error fetching student data: ${explain(asked.error)}`} onRetry={asked.refetch} />;
  // `children` is undefined until there is an answer, and an empty list if no child is linked. The
  // two placeholders therefore can't appear together.
  return (
    <Page reload={reload}>
      <Outdated asked={asked} />
      {children ? null : <Placeholder text="Loading student details..." />}
      {children?.map((child) => (
        <ChildCard
          key={child.studentId}
          child={child}
          route="/(parentScreen)/attendance/[id]"
          action={{ icon: CalendarDays, text: 'View Attendance' }}
        >
          <StudentDualTodayCard studentId={child.studentId ?? ''} />
        </ChildCard>
      ))}
      {children?.length === 0 ? (
        <Placeholder
          icon={Users}
          title="No Students Found"
          text="Please contact your school administrator to link your account with a student."
        />
      ) : null}
    </Page>
  );
}
