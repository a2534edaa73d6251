/*
 * Takes the student's id from the route and leaves the loading, the calendar and the pie chart to
 * `StudentMonths`. The name is looked up among the parent's children. Until it is found, the
 * heading is left out and the warning says "your child".
 */
import { useLocalSearchParams } from 'expo-router';
import { useChildren } from '@/common/people/children';
import { Words } from '@/ui/Words';
import { AttendanceWarning, OverallCard } from './overall';
import { monthsOfStudent, StudentMonths } from './StudentMonths';

/** A child's attendance month by month, for the parent. */
export function AttendanceDetailScreen() {
  // Without an id in the route this is '', for which `StudentMonths` skips both of its queries.
  const { id = '' } = useLocalSearchParams<{ id: string }>();
  const { children } = useChildren();
  const name = children?.find((child) => child.studentId === id)?.studentName;
  // The key gives another student a fresh `StudentMonths`, so that no loaded months of the last
  // one stay in its state.
  return (
    <StudentMonths
      key={id}
      source={monthsOfStudent}
      id={id}
      dayCard
      pullsMonths
      above={(overall) => (
        <>
          {name ? (
            <Words heading size="xl" bold>
              {name}
            </Words>
          ) : null}
          <OverallCard overall={overall} />
        </>
      )}
      below={(overall) => (
        <AttendanceWarning
          overall={overall}
          text={`Attendance is below 85% for ${name || 'your child'}. Please ensure regular attendance to maintain academic progress.`}
        />
      )}
    />
  );
}
