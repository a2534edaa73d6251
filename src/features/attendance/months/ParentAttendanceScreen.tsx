import { useApolloClient } from '@apollo/client/react';
import CalendarDays from 'lucide-react-native/icons/calendar-days';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import CircleAlert from 'lucide-react-native/icons/circle-alert';
import GraduationCap from 'lucide-react-native/icons/graduation-cap';
import Hash from 'lucide-react-native/icons/hash';
import LayoutGrid from 'lucide-react-native/icons/layout-grid';
import Users from 'lucide-react-native/icons/users';
import { Pressable, ScrollView, Text, View } from 'react-native';
import type { ResultOf } from '@/api/graphql';
import { GET_STUDENT_DETAILS_BY_PARENT } from '@/api/parent';
import { RefreshControl } from '@/platform/RefreshControl';
import { openRoute } from '@/shell/openRoute';
import { type Icon, usePress } from '@/ui/Button';
import { explain, useAsk } from '@/ui/data';
import { Placeholder } from '@/ui/Placeholder';
import { Colors, FontSize, FontWeight, Radius, RoleColors, Shadow, Spacing } from '@/ui/tokens';
import { GET_STUDENT_DUAL_TODAY } from '../documents';
import { StudentDualTodayCard } from './StudentDualTodayCard';

const { primary, light } = RoleColors.Parent;

/** The parent's children with their day at school; each opens the months of the child. */
export function ParentAttendanceScreen() {
  const { data, error, refetch } = useAsk({ query: GET_STUDENT_DETAILS_BY_PARENT, fetchPolicy: 'network-only' });
  const client = useApolloClient();
  const [refresh, refreshing] = usePress(() =>
    client.refetchQueries({ include: [GET_STUDENT_DETAILS_BY_PARENT, GET_STUDENT_DUAL_TODAY] }),
  );
  const children = data?.getStudentDetailsByParent?.data ?? [];
  if (!data)
    return error ? (
      <Placeholder
        icon={CircleAlert}
        text={`Error fetching student data: ${explain(error)}`}
        color={primary}
        onRetry={refetch}
      />
    ) : (
      <Placeholder text="Loading student details..." color={primary} />
    );
  return (
    <ScrollView
      style={{ backgroundColor: Colors.background }}
      contentContainerStyle={{ flexGrow: 1, gap: Spacing.base, padding: Spacing.base }}
      refreshControl={
        <RefreshControl refreshing={refreshing} onRefresh={refresh} tintColor={primary} colors={[primary]} />
      }
    >
      {children.map((child) => (
        <ChildCard key={child.studentId} child={child} />
      ))}
      {children.length ? null : (
        <Placeholder
          icon={Users}
          title="No Students Found"
          text="Please contact your school administrator to link your account with a student."
        />
      )}
    </ScrollView>
  );
}

type Answer = NonNullable<ResultOf<typeof GET_STUDENT_DETAILS_BY_PARENT>['getStudentDetailsByParent']>;
type Child = NonNullable<Answer['data']>[number];

function ChildCard({ child }: { child: Child }) {
  const { studentName, studentGeneratedId, studentClass, studentSection, studentRollNumber } = child;
  const studentId = child.studentId ?? '';
  return (
    <Pressable
      role="button"
      onPress={() => openRoute(`/(parentScreen)/attendance/${encodeURIComponent(studentId)}`)}
      style={({ pressed }) => ({
        ...Shadow.sm,
        gap: Spacing.md,
        padding: Spacing.base,
        borderRadius: Radius.lg,
        backgroundColor: Colors.surface,
        opacity: pressed ? 0.7 : 1,
      })}
    >
      <View style={{ flexDirection: 'row', alignItems: 'center', gap: Spacing.sm }}>
        <View style={{ flex: 1 }}>
          <Text numberOfLines={1} style={{ fontSize: FontSize.lg, fontWeight: FontWeight.bold, color: Colors.text }}>
            {studentName || 'Student Name'}
          </Text>
          <Text style={{ fontSize: FontSize.sm, color: Colors.textSecondary }}>ID: {studentGeneratedId || 'N/A'}</Text>
        </View>
        <ChevronRight size={20} color={Colors.textSecondary} />
      </View>
      <StudentDualTodayCard studentId={studentId} />
      <View
        style={{ gap: Spacing.sm, padding: Spacing.md, borderRadius: Radius.md, backgroundColor: Colors.surfaceAlt }}
      >
        <InfoItem icon={GraduationCap} label="Class" value={studentClass} />
        <InfoItem icon={LayoutGrid} label="Section" value={studentSection} />
        <InfoItem icon={Hash} label="Roll No." value={studentRollNumber} />
      </View>
      <View
        style={{
          flexDirection: 'row',
          alignItems: 'center',
          justifyContent: 'center',
          gap: Spacing.sm,
          padding: Spacing.sm,
          borderRadius: Radius.md,
          backgroundColor: light,
        }}
      >
        <CalendarDays size={18} color={primary} />
        <Text style={{ fontSize: FontSize.base, fontWeight: FontWeight.semibold, color: primary }}>
          View Attendance
        </Text>
      </View>
    </Pressable>
  );
}

type InfoItemProps = { icon: Icon; label: string; value?: string | null };

export const InfoItem = ({ icon: Picture, label, value }: InfoItemProps) => (
  <View style={{ flexDirection: 'row', alignItems: 'center', gap: Spacing.sm }}>
    <Picture size={16} color={Colors.textSecondary} />
    <Text style={{ fontSize: FontSize.base, color: Colors.textSecondary }}>{label}</Text>
    <Text
      style={{
        flex: 1,
        textAlign: 'right',
        fontSize: FontSize.base,
        fontWeight: FontWeight.semibold,
        color: Colors.text,
      }}
    >
      {value || 'N/A'}
    </Text>
  </View>
);
