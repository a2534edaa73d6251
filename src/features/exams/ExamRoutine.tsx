import { useLocalSearchParams } from 'expo-router';
import type { ReactElement, ReactNode } from 'react';
import { GET_EXAM_ROUTINE_FOR_STUDENT_CLASS } from '@/api/shared';
import { GlobalRefreshControl } from '@/common/GlobalRefreshControl';
import { Answered, type Asked, useAsk } from '@/data/ask';
import type { Icon } from '@/ui/Button';
import { Card, Column, Edge, EmptyCard, Line } from '@/ui/Card';
import { Figures } from '@/ui/Figures';
import { List } from '@/ui/List';
import { Pill } from '@/ui/Pill';
import { Placeholder } from '@/ui/Placeholder';
import { firstText, joinParts } from '@/ui/text';
import { textIcon } from '@/ui/textIcon';
import { Colors, Spacing, Vivid } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import {
  type ClassNames,
  classOf,
  type ExamRoutineRecord,
  type ExamScheduleEntry,
  groupRoutineByDay,
  subjectColour,
} from './routine';
import { StudentPage } from './StudentPage';

export type RoutineLook = {
  /** The colours of the subjects. */
  palette: readonly string[];
  /** The colour of the times, which are written on the subject's colour. */
  ink: string;
  icon: Icon;
  waiting: string;
  /** The text below "Unable to load routine". */
  failure: string;
  /** Shown when the routine has no type of examination, and when it has no notice. */
  title?: string;
  /** Groups the papers of a day by class, and says how the classes are written. */
  classes?: ClassNames;
  /** A third figure beside the exams and the days, such as the number of classes. */
  third?: (classes: number, papers: number) => readonly [label: string, count: number];
  /** The title and the figures stay in place while the days are scrolled. */
  fixed?: boolean;
  times: (entry: ExamScheduleEntry) => string;
  /** Shown below the subject, such as its full marks. */
  marks: (entry: ExamScheduleEntry) => ReactNode;
};

export const plainRoutine: RoutineLook = {
  palette: [Vivid.blue, Vivid.green, Vivid.orange, Vivid.red, '#AF52DE', '#FF2D92', '#5AC8FA', '#FFCC00'],
  ink: Colors.text,
  icon: textIcon('📅'),
  waiting: 'Loading exam routine...',
  failure: 'Please check your connection and try again',
  title: 'Examination Routine',
  times: ({ startTime, endTime }) => joinParts([startTime, endTime], ' - '),
  marks: ({ isHoliday, theoryFullMark, practicalFullMark }) =>
    isHoliday ? null : (
      <Line>
        <Words quiet>Theory: {theoryFullMark ?? '-'}</Words>
        <Words color={Colors.textDisabled}>|</Words>
        <Words quiet>Practical: {practicalFullMark ?? '-'}</Words>
      </Line>
    ),
};

type ExamRoutineProps = RoutineLook & { asked: Asked; routine: ExamRoutineRecord | null | undefined };

/** The routine of an examination: the papers with their days and times. */
export const ExamRoutine = ({ asked, routine, ...look }: ExamRoutineProps) => (
  <Answered
    asked={asked}
    waiting={<Placeholder text={look.waiting} />}
    failure={{ title: 'Unable to load routine', text: look.failure }}
  >
    {() =>
      routine ? (
        <Days routine={routine} {...look} />
      ) : (
        <Placeholder
          icon={look.icon}
          title="No Exam Routine Found"
          text="The exam routine for this examination is not available yet."
        />
      )
    }
  </Answered>
);

/** The routine for a student's class. Students and their parents see the same page. */
export function ParentExamRoutineDetail() {
  const { id = '' } = useLocalSearchParams<{ id: string }>();
  const asked = useAsk({
    query: GET_EXAM_ROUTINE_FOR_STUDENT_CLASS,
    variables: { examId: id },
    whole: true,
    orNull: true,
  });
  return <ExamRoutine {...plainRoutine} asked={asked} routine={asked.data?.getExamRoutineForStudentClass} />;
}

export const StudentExamRoutineDetail = () => (
  <StudentPage>
    <ParentExamRoutineDetail />
  </StudentPage>
);

type DaysProps = RoutineLook & { routine: ExamRoutineRecord };

function Days({ routine, ...look }: DaysProps) {
  const { icon, title = '', classes, third, fixed } = look;
  const schedules = routine.schedules ?? [];
  const days = groupRoutineByDay(schedules, classes);
  const rows: ReactElement[] = [];
  for (const day of days) {
    rows.push(<DayTitle key={day.label} {...day} count={classes ? undefined : day.entries.length} />);
    for (const { label, entries } of day.classes) {
      const hasTitle = label !== (classes?.fallback ?? '');
      if (hasTitle) rows.push(<ClassTitle key={label} label={label} count={entries.length} />);
      const papers = entries.map((entry, at) => (
        <Paper key={at} entry={entry} named={hasTitle ? undefined : classes} {...look} />
      ));
      rows.push(...papers);
    }
  }
  const notice = routine.noticeDescription || title;
  const classCount = new Set(schedules.map((one) => one.className).filter(Boolean)).size;
  const heading = (
    <Card style={fixed ? { margin: Spacing.base, marginBottom: 0 } : { marginBottom: Spacing.xs }}>
      <Words heading size="lg" bold>
        {routine.examType || title}
      </Words>
      {notice ? <Words quiet>{notice}</Words> : null}
      <Figures
        items={[
          ['Total Exams', schedules.length],
          ['Exam Days', days.length],
          ...(third ? [third(classCount, schedules.length)] : []),
        ]}
      />
    </Card>
  );
  return (
    <List
      header={fixed ? heading : null}
      rows={rows}
      id={(_, at) => String(at)}
      row={(row) => row}
      kind={(row) => (row.type === Paper ? 'paper' : 'title')}
      gap="sm"
      reload={<GlobalRefreshControl />}
      top={fixed ? null : heading}
      empty={
        <EmptyCard icon={icon} title="No Exams Scheduled" text="There are no exams scheduled for this routine yet." />
      }
    />
  );
}

const DayTitle = ({ label, weekday, count }: { label: string; weekday: string; count?: number }) => (
  <Line style={{ paddingTop: Spacing.sm }}>
    <Column>
      <Words heading size="md" bold>
        {label}
      </Words>
      {weekday ? <Words quiet>{weekday}</Words> : null}
    </Column>
    {count === undefined ? null : <Pill text={String(count)} tone="indigo" />}
  </Line>
);

const ClassTitle = ({ label, count }: { label: string; count: number }) => (
  <Line>
    <Words strong>{label}</Words>
    <Pill small text={String(count)} tone="indigo" />
  </Line>
);

type PaperProps = RoutineLook & {
  entry: ExamScheduleEntry;
  /** Shows the class on the card. Needed if no title above names the class, because the class is called like the fallback "General". */
  named?: ClassNames;
};

function Paper({ entry, named, palette, ink, times, marks }: PaperProps) {
  const colour = subjectColour(entry.subjectName ?? '', palette);
  const hours = times(entry);
  const room = named && classOf(entry, { ...named, fallback: '' });
  return (
    <Card style={{ paddingLeft: Spacing.lg }}>
      <Edge color={colour} width={5} />
      <Line apart top>
        <Words size="md" bold lines={2}>
          {firstText(entry.subjectName, entry.holidayName)}
        </Words>
        {hours ? <Pill small text={hours} colors={[colour, ink]} /> : null}
      </Line>
      {room ? <Words quiet>{room}</Words> : null}
      {marks(entry)}
    </Card>
  );
}
