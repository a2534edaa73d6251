/*
 * Finds out which class the teacher is assigned to in the current academic year and hands it to
 * the register of that day. The year has to be known first, since the assignment is asked for with
 * its id. The results are then checked from the most useful to the least: a class, a reply without
 * one, a failure, and at last the loading text.
 */
import Users from 'lucide-react-native/icons/users';
import { GET_MY_CLASS_TEACHER_ASSIGNMENT } from '@/api/teacher';
import { useCurrentAcademicYear } from '@/core/years';
import { explain, refusal, useAsk } from '@/data/ask';
import { ErrorScreen } from '@/ui/ErrorScreen';
import { Placeholder } from '@/ui/Placeholder';
import { ScreenColors } from '@/ui/palette';
import { firstText } from '@/ui/text';
import { Deep } from '@/ui/tokens';
import { REGISTER } from '../colors';
import { DayRegister } from './DayRegister';

/** The register of the teacher's own class. Class and section come from the server. */
export function ClassTeacherAttendanceScreen() {
  const { academicYearId, ...year } = useCurrentAcademicYear();
  const { data, error, failed, refetch } = useAsk({
    query: GET_MY_CLASS_TEACHER_ASSIGNMENT,
    variables: { academicYearId },
    skip: !academicYearId,
    steady: true,
  });
  const answer = data?.getMyClassTeacherAssignment;
  const refused = refusal(error);
  // Without a year id the query below the year is skipped, so this error has to be shown here or
  // the loading text would stay.
  if (year.error) return <ErrorScreen text={explain(year.error)} onRetry={year.refetch} />;
  // Comes before the checks of refusal and failure, so a class at hand is shown even if an error
  // is set too.
  if (answer?.data?.classId)
    return (
      <ScreenColors value={REGISTER}>
        <DayRegister academicYearId={academicYearId} room={answer.data} />
      </ScreenColors>
    );
  if (data || refused !== undefined)
    return (
      <Placeholder
        icon={Users}
        text={firstText(refused, answer?.message, 'You are not the class teacher of any class.')}
        retry="Try Again"
        onRetry={refetch}
      />
    );
  if (failed) return <ErrorScreen text={explain(error)} onRetry={refetch} />;
  return <Placeholder color={Deep.green} text="Loading your class assignment…" />;
}
