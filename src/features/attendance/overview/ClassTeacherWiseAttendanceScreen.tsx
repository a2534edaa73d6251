import { FlashList } from '@shopify/flash-list';
import CalendarDays from 'lucide-react-native/icons/calendar-days';
import ChevronLeft from 'lucide-react-native/icons/chevron-left';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import GraduationCap from 'lucide-react-native/icons/graduation-cap';
import UserX from 'lucide-react-native/icons/user-x';
import { useState } from 'react';
import { Text, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import type { ResultOf } from '@/api/graphql';
import { dayKey, shortDay } from '@/calendar/months';
import { useCurrentAcademicYear } from '@/core/years';
import { GlobalRefreshControl } from '@/shell/GlobalRefreshControl';
import { useClasses, useSections } from '@/shell/rooms';
import { type Icon, IconButton } from '@/ui/Button';
import { explain, useAsk } from '@/ui/data';
import { Figures } from '@/ui/Figures';
import { Photo } from '@/ui/Photo';
import { Pill } from '@/ui/Pill';
import { Placeholder } from '@/ui/Placeholder';
import { CustomDropdown } from '@/ui/Select';
import { capitalised, firstText, initials, joinParts } from '@/ui/text';
import { Colors, FontSize, FontWeight, Radius, Shadow, Spacing } from '@/ui/tokens';
import { CLASS_TEACHER_WISE_DAY_QUERY } from '../documents';
import { recordsOf } from '../records';

/** Ground and ink of each word; any other one looks like a holiday. */
const COLORS: Record<string, readonly [ground: string, ink: string]> = {
  present: ['#D1FAE5', '#059669'],
  late: ['#FEF3C7', '#D97706'],
  absent: ['#FFE4E6', '#E11D48'],
  leave: ['#E0F2FE', '#0369A1'],
};
const colorsOf = (word: string) => COLORS[word] ?? ['#F1F5F9', '#64748B'];
const SUMMED = ['present', 'late', 'absent', 'leave'];
const CODES = new Map([
  ['p', 'present'],
  ['a', 'absent'],
  ['l', 'late'],
  ['n', 'Not Marked'],
]);

type Answer = NonNullable<ResultOf<typeof CLASS_TEACHER_WISE_DAY_QUERY>['getStudentsAttendanceClassTeacherWise']>;
type Row = NonNullable<Answer['data']>[number];

/** Who has no record was not there. */
function statusOf({ attendance }: Row) {
  const word = recordsOf(attendance)[0]?.status?.toLowerCase() || 'absent';
  return CODES.get(word) ?? word;
}

/** The chosen option while there is such a one, else the first. */
const pick = (options: readonly { value: string }[] = [], chosen?: string) =>
  (options.find(({ value }) => value === chosen) ?? options[0])?.value ?? '';

/** The register of one class on one day, as its class teacher took it. The screen has no header: it begins with its day. */
export const ClassTeacherWiseScreenWrapper = () => (
  <SafeAreaView edges={['top']} style={{ flex: 1, backgroundColor: Colors.background }}>
    <ClassTeacherWiseAttendanceScreen />
  </SafeAreaView>
);

export function ClassTeacherWiseAttendanceScreen() {
  const { academicYearId } = useCurrentAcademicYear();
  const [day, setDay] = useState(() => new Date());
  const [chosenClass, setClass] = useState('');
  // Nothing until something is chosen; an empty text stands for the whole class.
  const [chosenSection, setSection] = useState<string>();

  const classes = useClasses();
  const classId = pick(classes.items, chosenClass);
  const sections = useSections(classId);
  const sectionId = chosenSection === '' ? '' : pick(sections.items, chosenSection);
  const { data, error, loading, refetch } = useAsk({
    query: CLASS_TEACHER_WISE_DAY_QUERY,
    variables: {
      date: dayKey(day),
      academicYearId: academicYearId || null,
      classId,
      sectionId: sectionId || null,
    },
    skip: !classId || sections.isLoading,
  });
  const answer = data?.getStudentsAttendanceClassTeacherWise;
  const rows = answer?.data ?? [];
  const words = rows.map(statusOf);

  const step = (label: string, icon: Icon, by: number) => (
    <IconButton
      label={label}
      icon={icon}
      onPress={() => setDay(new Date(day.getFullYear(), day.getMonth(), day.getDate() + by))}
      style={{ minWidth: 44, minHeight: 44, borderRadius: Radius.md, backgroundColor: Colors.surface }}
    />
  );
  return (
    <FlashList
      data={rows}
      keyExtractor={({ studentId }, index) => studentId ?? String(index)}
      // A student of the last choice who is among the next ones too would pull the filters out of sight.
      maintainVisibleContentPosition={{ disabled: true }}
      refreshControl={<GlobalRefreshControl />}
      contentContainerStyle={{ padding: Spacing.md, paddingBottom: 40 }}
      renderItem={({ item }) => <StudentRow student={item} />}
      ListHeaderComponent={
        <View style={{ gap: Spacing.md, paddingBottom: Spacing.md }}>
          <View style={{ flexDirection: 'row', alignItems: 'center' }}>
            {step('Previous day', ChevronLeft, -1)}
            <View style={{ flex: 1, alignItems: 'center' }}>
              <View style={{ flexDirection: 'row', alignItems: 'center', gap: Spacing.sm }}>
                <CalendarDays size={18} color={Colors.primary} />
                <Text role="heading" style={{ fontSize: FontSize.lg, fontWeight: FontWeight.bold, color: Colors.text }}>
                  {shortDay(day)}
                </Text>
              </View>
              <Text style={{ fontSize: FontSize.sm, color: Colors.textSecondary }}>Day-wise class attendance</Text>
            </View>
            {step('Next day', ChevronRight, 1)}
          </View>
          <View style={{ flexDirection: 'row', gap: Spacing.md }}>
            <CustomDropdown
              label="Class"
              {...classes}
              options={[{ label: 'Select class', value: '' }, ...classes.items]}
              selectedValue={classId}
              onValueChange={(value) => {
                setClass(value);
                setSection(undefined);
              }}
            />
            <CustomDropdown
              label="Section"
              {...sections}
              options={[{ label: 'All sections', value: '' }, ...sections.items]}
              selectedValue={sectionId}
              onValueChange={setSection}
            />
          </View>
          {rows.length ? (
            <Figures
              items={SUMMED.map((word) => [word, words.filter((one) => one === word).length, colorsOf(word)[1]])}
              style={{ ...card, marginBottom: 0 }}
            />
          ) : null}
        </View>
      }
      ListEmptyComponent={
        loading || classes.isLoading || sections.isLoading ? (
          <Placeholder />
        ) : classId ? (
          <Placeholder
            icon={UserX}
            title="No students"
            text={firstText(
              answer?.message,
              error && explain(error),
              'No active students found for this class and date.',
            )}
            onRetry={error && refetch}
          />
        ) : (
          <Placeholder
            icon={GraduationCap}
            title="Select a class"
            text="Choose a class and section to view attendance."
          />
        )
      }
    />
  );
}

const card = {
  ...Shadow.sm,
  marginBottom: Spacing.sm,
  padding: Spacing.md,
  borderRadius: Radius.md,
  backgroundColor: Colors.surface,
} as const;

function StudentRow({ student }: { student: Row }) {
  const { studentFirstName, studentLastName, studentRollNumber, studentGeneratedId } = student;
  const word = statusOf(student);
  return (
    <View accessible style={{ ...card, flexDirection: 'row', alignItems: 'center', gap: Spacing.md }}>
      <Photo
        initials={initials(studentFirstName, { words: 1, fallback: 'S' })}
        color={Colors.primary}
        background={Colors.primaryLight}
      />
      <View style={{ flex: 1 }}>
        <Text numberOfLines={1} style={{ fontSize: FontSize.md, fontWeight: FontWeight.semibold, color: Colors.text }}>
          {joinParts([studentFirstName, studentLastName], ' ')}
        </Text>
        <Text style={{ fontSize: FontSize.sm, color: Colors.textSecondary }}>
          {joinParts([`Roll ${studentRollNumber || '—'}`, studentGeneratedId], ' · ')}
        </Text>
      </View>
      <Pill text={capitalised(word)} colors={colorsOf(word)} />
    </View>
  );
}
