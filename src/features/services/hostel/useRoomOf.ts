import { useServer } from '@/data/server';
import { GET_HOSTEL_REPORT_SUMMARY } from '../documents';

/** Asks the server in which room a student sleeps now. An empty text means none. Throws when the server doesn't tell. */
export function useRoomOf() {
  const server = useServer();
  return async (studentId: string | null) => {
    const { hostelReportSummary: report } = await server(GET_HOSTEL_REPORT_SUMMARY, {});
    if (!report.students) throw new Error();
    return report.students.find((one) => one.studentId === studentId)?.roomName ?? '';
  };
}
