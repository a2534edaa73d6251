import { useServer } from '@/data/server';
import { GET_HOSTEL_REPORT_SUMMARY } from '../documents';

/** Asks the server whether a student still sleeps in a room, or in none (null). Gives nothing when the report leaves the students out. */
export function useIsIn() {
  const server = useServer();
  return async (studentId: string | null, room: string | null) => {
    const { students } = (await server(GET_HOSTEL_REPORT_SUMMARY, {})).hostelReportSummary;
    return students && (students.find((one) => one.studentId === studentId)?.roomName || null) === (room || null);
  };
}
