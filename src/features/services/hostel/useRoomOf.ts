import { useServer } from '@/data/server';
import { GET_HOSTEL_REPORT_SUMMARY } from '../documents';

/** After a lost answer: in which room a student sleeps, an empty text for none. It fails when that can't be learnt. */
export function useRoomOf() {
  const server = useServer();
  return async (studentId: string | null) => {
    const { hostelReportSummary: report } = await server(GET_HOSTEL_REPORT_SUMMARY, {});
    if (!report.students) throw new Error();
    return report.students.find((one) => one.studentId === studentId)?.roomName ?? '';
  };
}
