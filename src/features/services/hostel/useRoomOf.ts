import { useServer } from '@/ui/sendOnce';
import { GET_HOSTEL_REPORT_SUMMARY } from '../documents';

/** After a lost answer: in which room a student sleeps, an empty text for none, and nothing when that can't be learnt. */
export function useRoomOf() {
  const server = useServer();
  return async (studentId: string | null) => {
    const answer = await server(GET_HOSTEL_REPORT_SUMMARY, {}).catch(() => undefined);
    const students = answer?.hostelReportSummary?.students;
    return students && (students.find((one) => one.studentId === studentId)?.roomName ?? '');
  };
}
