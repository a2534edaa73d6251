/*
 * Shows one student's details with a slot below them for whatever the caller passes in. The
 * details form a single button that opens another route with the student's id and name, while the
 * slot lies outside it, so a press on a mark there doesn't navigate. Details that are missing are
 * replaced by a short text, except the birth date, whose line is dropped.
 */
import BookOpen from 'lucide-react-native/icons/book-open';
import CalendarDays from 'lucide-react-native/icons/calendar-days';
import School from 'lucide-react-native/icons/school';
import type { ReactNode } from 'react';
import type { ResultOf } from '@/api/graphql';
import type { GET_STUDENTS } from '@/api/principal';
import { nepaliDay } from '@/calendar/written';
import { openRoute } from '@/common/openRoute';
import { fullName } from '@/common/words';
import { recordParam } from '@/core/recordParam';
import { formatKathmanduDateKey } from '@/core/schoolTime';
import { Card, Column, Line } from '@/ui/Card';
import { IconWords } from '@/ui/IconWords';
import { Press } from '@/ui/Press';
import { ProfilePicture, StatusBadge } from '@/ui/ProfilePicture';
import { Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';

/**
 * Both types are taken from the query, so a field that it no longer asks for shows up as a type
 * error here.
 */
type Answer = NonNullable<ResultOf<typeof GET_STUDENTS>['GetStudents']>;
type Student = NonNullable<Answer['students']>[number];

/** A student in the list. A press on the upper part opens the student's months; the lower part shows `children`. */
export function StudentCard({ student, children }: { student: Student; children: ReactNode }) {
  const { studentId, phone, photoUrl, status, dateOfBirthAD, studentClass, studentSection } = student;
  const name = fullName(student);
  // The birth date is first reduced to a day in Kathmandu time, and only then written out with
  // `nepaliDay`.
  const born = formatKathmanduDateKey(dateOfBirthAD);
  // The hint at the bottom appears when `children` is null or undefined, which is what the list
  // passes while no class is chosen.
  return (
    <Card style={{ gap: Spacing.md, padding: Spacing.md }}>
      <Press
        role="button"
        onPress={() =>
          openRoute('/(principalScreen)/studentAttendance/[id]', {
            id: studentId ?? '',
            names: recordParam({ id: studentId, name }),
          })
        }
        style={({ pressed }) => ({ gap: Spacing.sm, opacity: pressed ? 0.6 : 1 })}
      >
        <Line gap="md">
          <ProfilePicture uri={photoUrl} name={name} size={56} />
          <Column gap={0}>
            <Words size="md" bold>
              {name}
            </Words>
            <Words quiet>{phone || 'No phone'}</Words>
          </Column>
          <StatusBadge status={status} />
        </Line>
        {born ? <IconWords icon={CalendarDays} quiet>{`DOB: ${nepaliDay(born)}`}</IconWords> : null}
        <Line wrap gap="base" style={{ rowGap: Spacing.xs }}>
          <IconWords icon={BookOpen} quiet>
            {studentClass?.className || 'No class assigned'}
          </IconWords>
          <IconWords icon={School} quiet>
            {studentSection?.sectionName || 'No section assigned'}
          </IconWords>
        </Line>
      </Press>
      {children ?? (
        <Words size="sm" quiet>
          Select a class above to mark attendance.
        </Words>
      )}
    </Card>
  );
}
