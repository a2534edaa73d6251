/*
 * Puts the office's header above the months of the student whose id is in the route. The name
 * comes with the route if it can, and otherwise from the list of students. `StudentMonths` doesn't
 * wait for it, so the attendance loads meanwhile.
 */
import { useLocalSearchParams } from 'expo-router';
import { View } from 'react-native';
import { GET_STUDENTS } from '@/api/principal';
import { PrincipalHeader } from '@/common/headers/roleHeaders';
import { fullName } from '@/common/words';
import { useRecordParam } from '@/core/recordParam';
import { useAsk } from '@/data/ask';
import { Colors } from '@/ui/tokens';
import { AttendanceWarning, OverallCard } from './overall';
import { monthsOfStudent, StudentMonths } from './StudentMonths';

/** Any student's attendance month by month, for the office. The list that opens this screen hands the student's name over. */
export function StudentAttendanceDetailScreen() {
  // An absent id becomes '', which keeps `StudentMonths` from asking.
  const { id = '' } = useLocalSearchParams<{ id: string }>();
  const known = useRecordParam<{ name: string }>('names')?.name;
  // Runs only if no name was handed over. It asks for one page of up to 1000 students, in which
  // the id is then looked up.
  const { data } = useAsk({
    query: GET_STUDENTS,
    variables: { page: 1, limit: 1000, searchQuery: '' },
    skip: Boolean(known),
    fetchPolicy: 'network-only',
  });
  const student = data?.GetStudents.students?.find((one) => one.studentId === id);
  // "Student" stands in while the list is loading, and stays if the id isn't in it. The header and
  // the warning both use this name.
  const name = known || fullName(student ?? {}) || 'Student';
  return (
    <View style={{ flex: 1, backgroundColor: Colors.background }}>
      <PrincipalHeader title="Attendance" subtitle={name} />
      <StudentMonths
        key={id}
        source={monthsOfStudent}
        id={id}
        above={(overall) => <OverallCard overall={overall} />}
        below={(overall) => (
          <AttendanceWarning
            overall={overall}
            text={`${name}'s attendance is below 85%. Please ensure regular attendance to maintain academic progress.`}
          />
        )}
      />
    </View>
  );
}
