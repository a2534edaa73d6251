/*
 * Joins two separate answers by student id: the list of students, which follows the search and the
 * filters, and the register of the chosen class, which holds the marks. A press on a mark goes
 * through `MarkButtons`, which sends it and then calls back, so that the cache is written first
 * and the register and the counts are loaded again after it. Which students are being saved is
 * kept here, above the rows. Without a class the register is skipped and the cards have no
 * buttons.
 */
import { useApolloClient } from '@apollo/client/react';
import Users from 'lucide-react-native/icons/users';
import { useState } from 'react';
import { GET_DAYWISE_ATTENDANCE_ANALYTICS, GET_STUDENTS } from '@/api/principal';
import { RoomFilters } from '@/common/classes/RoomFilters';
import { GlobalRefreshControl } from '@/common/GlobalRefreshControl';
import { PrincipalHeader } from '@/common/headers/roleHeaders';
import { fullName } from '@/common/words';
import { useToday } from '@/core/clock';
import { useCurrentAcademicYear } from '@/core/years';
import { Outdated, useAsk } from '@/data/ask';
import { GrowingList, unpaged } from '@/data/GrowingList';
import { useServer } from '@/data/server';
import { SearchField } from '@/ui/SearchField';
import { latinDigits } from '@/ui/text';
import { useCascade } from '@/ui/useCascade';
import { useDebounce } from '@/ui/useDebounce';
import { GET_ADMIN_STUDENTS_ATTENDANCE } from '../documents';
import { recordOfDay } from '../records';
import { DayCounts } from './DayCounts';
import { type Entry, MarkButtons } from './MarkButtons';
import { StudentCard } from './StudentCard';
import { useReload } from './useReload';

/** Today's attendance of the whole school. With a class chosen, each student can be marked. */
export function StudentAttendanceList() {
  const client = useApolloClient();
  const date = useToday();
  const { academicYearId } = useCurrentAcademicYear();
  const { values, select } = useCascade(['class', 'section', 'group']);
  const [search, setSearch] = useState('');
  // Trimming comes before the delay, so a space typed at the end doesn't lead to a new request.
  const searchQuery = useDebounce(latinDigits(search).trim(), 1000);

  // Leaves out the filters that aren't set: a class "a" with an empty section and group becomes `{
  // class: 'a' }`.
  const filters = Object.fromEntries(Object.entries(values).filter(([, id]) => id));
  const students = useAsk({
    query: GET_STUDENTS,
    variables: { page: 1, limit: 10000, searchQuery, filters },
    fetchPolicy: 'no-cache',
  });
  // `classId` may be empty here, since the register is then skipped. `DayCounts` needs null
  // instead and overrides it below.
  const room = { classId: values.class, sectionId: values.section || null, groupId: values.group || null };
  // The register request, the check after a press and the write to the cache share this object.
  // With other variables the write would go to another cache entry and the row wouldn't change.
  const question = {
    query: GET_ADMIN_STUDENTS_ATTENDANCE,
    variables: { ...room, status: '', date, academicYearId: academicYearId || null },
  };
  // "network-only" asks the server even if the cache has this room, but still stores the answer
  // there, which `writeToCache` depends on.
  const register = useAsk({ ...question, skip: !values.class, fetchPolicy: 'network-only' });
  // Without an answer the map is empty, and each student then counts as having no mark yet.
  const records = new Map(
    register.data?.getStudentsAttendance.data?.map((one) => [one.studentId, recordOfDay(one.attendance, date)]),
  );
  // Keyed by student and not emptied when the class changes, so a save that is still running keeps
  // its row locked on return.
  const [saving, setSaving] = useState<Record<string, boolean>>({});

  const reload = useReload(() =>
    client.refetchQueries({ include: [GET_ADMIN_STUDENTS_ATTENDANCE, GET_DAYWISE_ATTENDANCE_ANALYTICS] }),
  );
  const server = useServer();
  /** Whether the school still has this mark for a student. Gives nothing when the answer has no list. */
  async function isStill(studentId: string, status: string | null | undefined) {
    const { data } = (await server(question.query, question.variables)).getStudentsAttendance;
    const row = data?.find((one) => one.studentId === studentId);
    // No record and no shown mark both become null and so count as the same. If the row shows
    // "present" and the school has "absent", the result is false.
    return data && (recordOfDay(row?.attendance, date)?.status ?? null) === (status ?? null);
  }
  /** Writes a saved mark into the cache, so that the row shows it even if the register can't be loaded again. */
  function writeToCache({ date: attendanceDate, ...mark }: Entry) {
    client.cache.updateQuery(question, (data) => {
      const answer = data?.getStudentsAttendance;
      // Returning nothing leaves the cache as it is, for instance when the register was refused.
      if (!answer?.data) return;
      // Takes the place of all the student's records in this answer. `date` has been renamed to
      // the field name that records use, and the id can still be empty until the reload brings the
      // real one.
      const attendance = [{ ...mark, attendanceDate }];
      const rows = answer.data.map((row) => (row.studentId === mark.studentId ? { ...row, attendance } : row));
      return { getStudentsAttendance: { ...answer, data: rows } };
    });
  }
  function onSent(saved?: Entry) {
    if (saved) writeToCache(saved);
    // The promise is handed back because `MarkButtons` awaits it before it unlocks the student.
    return reload();
  }

  return (
    <GrowingList
      list={{
        ...unpaged(students, students.data?.GetStudents.students),
        loading: students.loading || register.loading,
      }}
      id={({ studentId }) => studentId}
      row={(student) => {
        const studentId = student.studentId ?? '';
        const { attendanceId, status } = records.get(studentId) ?? {};
        const entry = { attendanceId: attendanceId ?? '', studentId, date };
        return (
          <StudentCard student={student}>
            {values.class ? (
              <MarkButtons
                key={studentId}
                name={fullName(student)}
                entry={entry}
                status={status}
                // Nobody can be marked while today's marks are still loading.
                disabled={register.loading && !register.data}
                saving={saving[studentId] ?? false}
                onSaving={(now) => setSaving((old) => ({ ...old, [studentId]: now }))}
                onSent={onSent}
                unchanged={() => isStill(studentId, status)}
              />
            ) : null}
          </StudentCard>
        );
      }}
      reload={<GlobalRefreshControl />}
      header={<PrincipalHeader title="Student Attendance" subtitle="View attendance records for students" />}
      top={
        <>
          <SearchField
            label="Search students"
            placeholder="Search students by name or ID..."
            value={search}
            onChange={setSearch}
          />
          <RoomFilters values={values} onSelect={select} />
          <DayCounts date={date} {...room} classId={values.class || null} />
          <Outdated asked={register} text="The marks of today could not be loaded." />
        </>
      }
      waiting="Loading students..."
      empty={{ icon: Users, title: 'No students found', text: 'Try adjusting your filters or check back later' }}
    />
  );
}
