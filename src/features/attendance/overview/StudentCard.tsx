import BookOpen from 'lucide-react-native/icons/book-open';
import CalendarDays from 'lucide-react-native/icons/calendar-days';
import School from 'lucide-react-native/icons/school';
import type { ReactNode } from 'react';
import { Pressable, Text, View } from 'react-native';
import type { ResultOf } from '@/api/graphql';
import type { GET_STUDENTS } from '@/api/principal';
import { nepaliDay } from '@/calendar/DayButton';
import { formatKathmanduDateKey } from '@/core/schoolTime';
import { openRoute } from '@/shell/openRoute';
import type { Icon } from '@/ui/Button';
import { ProfilePicture, StatusBadge } from '@/ui/ProfilePicture';
import { joinParts } from '@/ui/text';
import { Colors, FontSize, FontWeight, Radius, Shadow, Spacing } from '@/ui/tokens';

type Answer = NonNullable<ResultOf<typeof GET_STUDENTS>['GetStudents']>;
type Student = NonNullable<Answer['students']>[number];

/** Opens the months of the student. What it holds comes below that. */
export function StudentCard({ student, children }: { student: Student; children: ReactNode }) {
  const { studentId, phone, photoUrl, status, dateOfBirthAD, studentClass, studentSection } = student;
  const name = joinParts([student.firstName, student.lastName], ' ');
  const born = formatKathmanduDateKey(dateOfBirthAD);
  const query = new URLSearchParams({ name });
  return (
    <View style={{ ...Shadow.sm, marginBottom: Spacing.md, borderRadius: Radius.lg, backgroundColor: Colors.surface }}>
      <Pressable
        role="button"
        onPress={() =>
          openRoute(`/(principalScreen)/studentAttendance/${encodeURIComponent(studentId ?? '')}?${query}`)
        }
        style={({ pressed }) => ({ gap: Spacing.sm, padding: Spacing.md, opacity: pressed ? 0.6 : 1 })}
      >
        <View style={{ flexDirection: 'row', alignItems: 'center', gap: Spacing.md }}>
          <ProfilePicture uri={photoUrl} name={name} size={56} />
          <View style={{ flex: 1 }}>
            <Text style={{ fontSize: FontSize.md, fontWeight: FontWeight.bold, color: Colors.text }}>{name}</Text>
            <Text style={{ fontSize: FontSize.base, color: Colors.textSecondary }}>{phone || 'No phone'}</Text>
          </View>
          <StatusBadge status={status} />
        </View>
        {born ? <Line icon={CalendarDays} text={`DOB: ${nepaliDay(born)}`} /> : null}
        <View style={{ flexDirection: 'row', flexWrap: 'wrap', columnGap: Spacing.base, rowGap: Spacing.xs }}>
          <Line icon={BookOpen} text={studentClass?.className || 'No class assigned'} />
          <Line icon={School} text={studentSection?.sectionName || 'No section assigned'} />
        </View>
      </Pressable>
      <View style={{ padding: Spacing.md, paddingTop: 0 }}>
        {children ?? (
          <Text style={{ fontSize: FontSize.sm, color: Colors.textSecondary }}>
            Select a class above to mark attendance.
          </Text>
        )}
      </View>
    </View>
  );
}

const Line = ({ icon: Picture, text }: { icon: Icon; text: string }) => (
  <View style={{ flexShrink: 1, flexDirection: 'row', alignItems: 'center', gap: 6 }}>
    <Picture size={16} color={Colors.textSecondary} />
    <Text style={{ flexShrink: 1, fontSize: FontSize.base, color: Colors.textSecondary }}>{text}</Text>
  </View>
);
