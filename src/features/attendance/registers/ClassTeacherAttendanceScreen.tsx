import Users from 'lucide-react-native/icons/users';
import { GET_MY_CLASS_TEACHER_ASSIGNMENT } from '@/api/teacher';
import { useCurrentAcademicYear } from '@/core/years';
import { explain, Load } from '@/ui/data';
import { ErrorScreen } from '@/ui/ErrorScreen';
import { Placeholder } from '@/ui/Placeholder';
import { firstText } from '@/ui/text';
import { GREEN } from './colors';
import { DayRegister } from './DayRegister';

/** The register of the teacher's own class. Class and section come from the server. */
export function ClassTeacherAttendanceScreen() {
  const { academicYearId, error, refetch } = useCurrentAcademicYear();
  if (error) return <ErrorScreen text={explain(error)} onRetry={refetch} />;
  return (
    <Load
      query={GET_MY_CLASS_TEACHER_ASSIGNMENT}
      variables={{ academicYearId }}
      skip={!academicYearId}
      waiting={<Placeholder color={GREEN} text="Loading your class assignment…" />}
      failure={{ title: 'Your class could not be loaded' }}
    >
      {({ getMyClassTeacherAssignment: answer }) =>
        answer?.data?.classId ? (
          <DayRegister academicYearId={academicYearId} room={answer.data} />
        ) : (
          <Placeholder icon={Users} text={firstText(answer?.message, 'You are not the class teacher of any class.')} />
        )
      }
    </Load>
  );
}
