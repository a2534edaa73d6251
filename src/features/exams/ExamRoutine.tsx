import { useLocalSearchParams } from 'expo-router';
import { ScrollView, View } from 'react-native';
import { GET_EXAM_ROUTINE_FOR_STUDENT_CLASS } from '@/api/shared';
import { emoji } from '@/shell/exams/ExamList';
import { useGlobalRefreshControl } from '@/shell/GlobalRefreshControl';
import { Card, Column, Edge, EmptyCard, Line } from '@/ui/Card';
import { Load } from '@/ui/data';
import { Figures } from '@/ui/Figures';
import { Pill } from '@/ui/Pill';
import { Placeholder } from '@/ui/Placeholder';
import { firstText, joinParts } from '@/ui/text';
import { Colors, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { type ExamRoutineRecord, type ExamScheduleEntry, groupRoutineByDay, subjectColour } from './routine';
import { StudentPage } from './StudentPage';

const CALENDAR = emoji('📅');
const PALETTE = ['#007AFF', '#34C759', '#FF9500', '#FF3B30', '#AF52DE', '#FF2D92', '#5AC8FA', '#FFCC00'];

/** When the papers of one examination are written, for the student's class. */
export function ExamRoutine() {
  const { id = '' } = useLocalSearchParams<{ id: string }>();
  return (
    <Load
      query={GET_EXAM_ROUTINE_FOR_STUDENT_CLASS}
      variables={{ examId: id }}
      whole
      waiting={<Placeholder text="Loading exam routine..." />}
      failure={{ title: 'Unable to load routine', text: 'Please check your connection and try again' }}
    >
      {({ getExamRoutineForStudentClass: routine }) =>
        routine ? (
          <Days {...routine} />
        ) : (
          <Placeholder
            icon={CALENDAR}
            title="No Exam Routine Found"
            text="The exam routine for this examination is not available yet."
          />
        )
      }
    </Load>
  );
}

export const ParentExamRoutineDetail = ExamRoutine;

export const StudentExamRoutineDetail = () => (
  <StudentPage>
    <ExamRoutine />
  </StudentPage>
);

function Days({ examType, noticeDescription, schedules }: ExamRoutineRecord) {
  const refreshControl = useGlobalRefreshControl();
  const days = groupRoutineByDay(schedules ?? []);
  return (
    <ScrollView refreshControl={refreshControl} contentContainerStyle={{ gap: Spacing.lg, padding: Spacing.base }}>
      <Card>
        <Words heading size="lg" bold>
          {examType || 'Examination Routine'}
        </Words>
        <Words quiet>{noticeDescription || 'Examination Routine'}</Words>
        <Figures
          items={[
            ['Total Exams', schedules?.length ?? 0],
            ['Exam Days', days.length],
          ]}
        />
      </Card>
      {days.map(({ label, weekday, entries }) => (
        <View key={label} style={{ gap: Spacing.sm }}>
          <Line>
            <Column>
              <Words heading size="md" bold>
                {label}
              </Words>
              {weekday ? <Words quiet>{weekday}</Words> : null}
            </Column>
            <Pill text={String(entries.length)} tone="indigo" />
          </Line>
          {entries.map((entry, at) => (
            <Paper key={at} {...entry} />
          ))}
        </View>
      ))}
      {days.length ? null : (
        <EmptyCard
          icon={CALENDAR}
          title="No Exams Scheduled"
          text="There are no exams scheduled for this routine yet."
        />
      )}
    </ScrollView>
  );
}

function Paper({
  subjectName,
  holidayName,
  startTime,
  endTime,
  isHoliday,
  theoryFullMark,
  practicalFullMark,
}: ExamScheduleEntry) {
  const colour = subjectColour(subjectName ?? '', PALETTE);
  const times = joinParts([startTime, endTime], ' - ');
  return (
    <Card style={{ paddingLeft: Spacing.lg }}>
      <Edge color={colour} width={5} />
      <Line apart top>
        <Words size="md" bold lines={2}>
          {firstText(subjectName, holidayName)}
        </Words>
        {times ? <Pill small text={times} colors={[colour, Colors.text]} /> : null}
      </Line>
      {isHoliday ? null : (
        <Line>
          <Words quiet>Theory: {theoryFullMark ?? '-'}</Words>
          <Words color={Colors.textDisabled}>|</Words>
          <Words quiet>Practical: {practicalFullMark ?? '-'}</Words>
        </Line>
      )}
    </Card>
  );
}
