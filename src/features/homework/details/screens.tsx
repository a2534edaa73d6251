// The five pages of one homework or assignment: what each shows, and how work is handed in there.

import { useLocalSearchParams, useNavigation } from 'expo-router';
import ArrowLeft from 'lucide-react-native/icons/arrow-left';
import FileText from 'lucide-react-native/icons/file-text';
import Upload from 'lucide-react-native/icons/upload';
import { englishDate } from '@/calendar/written';
import { useGoBack } from '@/common/headers/useGoBack';
import { useNow } from '@/core/clock';
import { useUploadLabel } from '@/core/files';
import { useRecordParam } from '@/core/recordParam';
import type { Moment } from '@/core/schoolTime';
import { Button } from '@/ui/Button';
import { Placeholder } from '@/ui/Placeholder';
import { Colors, Tones, Vivid } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { type SubmissionKind, useSubmitWork } from '../useSubmitWork';
import {
  type AssignmentRecord,
  attemptsOf,
  type DailyHomeworkRecord,
  dueDaysLeft,
  formatWorkDate,
  hasSubmissions,
  homeworkStatus,
  isClosed,
  isDone,
  scoreOf,
  type VacationHomeworkRecord,
  type WorkSubmission,
} from '../work';
import { WorkDetail, type WorkPage } from './WorkDetail';

type Write = (day: Moment) => string;

/** The submissions in the server's order, each with its marks. 0 marks are not shown. */
const marked = (submissions: readonly WorkSubmission[] | null, write: Write = formatWorkDate) =>
  (submissions ?? []).map((one) => ({
    ...one,
    date: write(one.submissionDate),
    lines: [Number(one.marks ?? 0) === 0 ? null : `Marks: ${one.marks}`],
  }));

/** The submissions with the newest first, each with its number and its score. */
const numbered = ({ submissions, points }: DailyHomeworkRecord | VacationHomeworkRecord) =>
  attemptsOf(submissions).map((one) => {
    const score = scoreOf(one.marks, points);
    const lines = [`Attempt #${one.attempt}`, score && `Score: ${score}`];
    return { ...one, date: formatWorkDate(one.submissionDate), lines };
  });

function homeworkPage(
  work: DailyHomeworkRecord | VacationHomeworkRecord,
  days: Record<string, Moment>,
  due: string,
  now: Date,
  write: Write = formatWorkDate,
) {
  const { text, color } = homeworkStatus(dueDaysLeft(days[due], now));
  const written = Object.entries(days).map(([name, day]) => [name, write(day)]);
  return {
    kind: 'Homework',
    title: work.subjectName,
    badges: [[text, color], hasSubmissions(work) && ['Submitted', Colors.success]],
    facts: { Title: work.title, Description: work.description, ...Object.fromEntries(written) },
    due,
    points: work.points,
    submissions: marked(work.submissions, write),
  } satisfies Partial<WorkPage>;
}
const dailyPage = (work: DailyHomeworkRecord, now: Date): WorkPage => ({
  ...homeworkPage(work, { 'Created At': work.createdAt, 'Due Date': work.dueDate }, 'Due Date', now),
  files: work.homeworkFiles,
});
const vacationPage = (work: VacationHomeworkRecord, now: Date, write?: Write): WorkPage => ({
  ...homeworkPage(work, { 'Start Date': work.startDate, 'End Date': work.endDate }, 'End Date', now, write),
  files: work.files,
});

const longDate: Write = (day) => formatWorkDate(day, 'long');
const assignmentPage = (work: AssignmentRecord): WorkPage => ({
  kind: 'Assignment',
  title: work.title,
  badges: [
    work.isActive ? ['Active', Vivid.indigo] : ['Inactive', '#9CA3AF'],
    isDone(work) && ['Completed', Colors.success],
  ],
  facts: {
    Description: work.description,
    Instructions: work.instructions,
    'Due Date': longDate(work.dueDate),
  },
  due: 'Due Date',
  files: work.assignmentFiles,
  submissions: isDone(work) ? marked(work.submissions, longDate) : [],
});

type HandInProps = {
  kind: SubmissionKind;
  work: Parameters<ReturnType<typeof useSubmitWork>['submit']>[0];
  label: string;
  /** True for an assignment whose due day is over. */
  closed?: boolean;
};

/** The text and the button for handing in. When the school has the files, the app goes back to the list. */
function HandIn({ kind, work, label, closed = false }: HandInProps) {
  const { submit, running } = useSubmitWork(kind, 'page');
  const navigation = useNavigation();
  const goBack = useGoBack();
  const noun = kind === 'assignment' ? 'assignment' : 'homework';
  return (
    <>
      {closed ? (
        <Words color={Tones.red.icon}>
          The due date for this assignment has passed. Submission is no longer available.
        </Words>
      ) : (
        <Words quiet>{`Upload your completed ${noun} files (PDF format only)`}</Words>
      )}
      <Button
        label={closed ? 'Due Date Passed' : label}
        busyLabel={useUploadLabel('Submitting...')}
        icon={Upload}
        disabled={closed}
        busy={!!running}
        onPress={async () => {
          // Don't go back if the student has opened another screen meanwhile.
          if ((await submit(work)) && navigation.isFocused()) goBack();
        }}
      />
    </>
  );
}

/** Shown if the list has not handed over the work, such as after opening an old address. The page can't load the work itself. */
function NoWork() {
  const goBack = useGoBack();
  return (
    <Placeholder
      icon={FileText}
      title="Nothing to show"
      text="Please open it from its list."
      retry="Go Back"
      retryIcon={ArrowLeft}
      onRetry={goBack}
    />
  );
}

/** A daily or vacation homework of a student, which can be handed in again and again. */
export function HomeworkDetailScreen() {
  const { type } = useLocalSearchParams();
  const homework = useRecordParam<DailyHomeworkRecord & VacationHomeworkRecord>('homework');
  const now = useNow();
  if (!homework) return <NoWork />;
  const kind = type === 'vacation' ? 'vacation' : 'daily';
  return (
    <WorkDetail
      {...(kind === 'vacation' ? vacationPage(homework, now) : dailyPage(homework, now))}
      submissions={numbered(homework)}
      handIn={
        <HandIn
          kind={kind}
          work={homework}
          label={hasSubmissions(homework) ? 'Submit Another PDF' : 'Submit Homework'}
        />
      }
      fallbackName={() => 'homework_file'}
    />
  );
}

/** The daily homework of a child, as parents open it. Here it can be handed in only once. */
export function DailyHomeworkDetailScreen() {
  const homework = useRecordParam<DailyHomeworkRecord>('homework');
  const now = useNow();
  if (!homework) return <NoWork />;
  return (
    <WorkDetail
      {...dailyPage(homework, now)}
      handIn={hasSubmissions(homework) ? null : <HandIn kind="olderDaily" work={homework} label="Submit Homework" />}
      fallbackName={() => `homework_file_${Date.now()}`}
    />
  );
}

/** The page at `homework/[id]`, which students and parents share. Only the lists of parents put a `homeworkId` into the address. */
export const HomeworkPage = () =>
  useLocalSearchParams().homeworkId ? <DailyHomeworkDetailScreen /> : <HomeworkDetailScreen />;

export function StudentAssignmentDetailScreen() {
  const assignment = useRecordParam<AssignmentRecord>('assignment');
  const now = useNow();
  if (!assignment) return <NoWork />;
  return (
    <WorkDetail
      {...assignmentPage(assignment)}
      handIn={
        isDone(assignment) ? null : (
          <HandIn kind="assignment" work={assignment} label="Submit Assignment" closed={isClosed(assignment, now)} />
        )
      }
      fallbackName={() => `assignment_file_${Date.now()}`}
    />
  );
}

export function ParentAssignmentDetailScreen() {
  const assignment = useRecordParam<AssignmentRecord>('assignment');
  if (!assignment) return <NoWork />;
  const handIn = <Words quiet>Upload your childs assignment files (PDF format only)</Words>;
  return <WorkDetail {...assignmentPage(assignment)} handIn={isDone(assignment) ? null : handIn} />;
}

/** A vacation homework as parents see it. Its dates are written in the English calendar. */
export function VaccationHomeWorkDetail() {
  const homework = useRecordParam<VacationHomeworkRecord>('homework');
  const now = useNow();
  if (!homework) return <NoWork />;
  const handIn = <Words quiet>Upload your completed homework files (PDF format only)</Words>;
  return <WorkDetail {...vacationPage(homework, now, englishDate)} handIn={hasSubmissions(homework) ? null : handIn} />;
}
