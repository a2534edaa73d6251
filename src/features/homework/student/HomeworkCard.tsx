/*
 * Draws the cards of a student's homework list. Two small components bring a daily or a vacation
 * record into the same props, and HomeworkCard draws both: the top that opens the page, the files,
 * and then either the attempts so far or a button to hand the work in. The kind of homework goes
 * along to useSubmitWork and to the page's route. Handing in and downloading each have a running
 * state of their own.
 */
import Download from 'lucide-react-native/icons/download';
import FileText from 'lucide-react-native/icons/file-text';
import Upload from 'lucide-react-native/icons/upload';
import { type ReactNode, useState } from 'react';
import { View } from 'react-native';
import { openRoute } from '@/common/openRoute';
import { useNow } from '@/core/clock';
import { useUploadLabel } from '@/core/files';
import { recordParam } from '@/core/recordParam';
import { Button } from '@/ui/Button';
import { Card, Inset, Line } from '@/ui/Card';
import { DownloadSheet } from '@/ui/DownloadSheet';
import { Fact } from '@/ui/Fact';
import { IconWords } from '@/ui/IconWords';
import { Pill } from '@/ui/Pill';
import { Press } from '@/ui/Press';
import { Colors, Deep, pairOf, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { useSubmitWork } from '../useSubmitWork';
import {
  attemptsOf,
  type DailyHomeworkRecord,
  dueDaysLeft,
  formatWorkDate,
  hasPoints,
  hasSubmissions,
  scoreOf,
  studentDueBadge,
  type VacationHomeworkRecord,
  type WorkFile,
} from '../work';
import { downloadWorkFile } from '../workFiles';
import { CardTop } from './CardTop';

/**
 * Shared fields such as `title` and `points` are read from this directly. The id, files and dates
 * have different names in the two records, so they come as separate props.
 */
type Homework = DailyHomeworkRecord | VacationHomeworkRecord;

export const DailyHomeworkCard = ({ homework }: { homework: DailyHomeworkRecord }) => (
  <HomeworkCard
    kind="daily"
    id={homework.homeworkId}
    homework={homework}
    files={homework.homeworkFiles}
    days={[`Due: ${formatWorkDate(homework.dueDate)}`]}
  />
);

/**
 * Has two dates instead of one, and a badge that daily homework lacks.
 */
export const VacationHomeworkCard = ({ homework }: { homework: VacationHomeworkRecord }) => (
  <HomeworkCard
    kind="vacation"
    id={homework.vacationId}
    homework={homework}
    files={homework.files}
    days={[`Start: ${formatWorkDate(homework.startDate)}`, `End: ${formatWorkDate(homework.endDate)}`]}
    badge={<DaysLeft end={homework.endDate} />}
  />
);

/**
 * A component of its own, so that a new time from useNow redraws this pill and not the whole card.
 */
function DaysLeft({ end }: { end: VacationHomeworkRecord['endDate'] }) {
  const days = dueDaysLeft(end, useNow());
  // Compares with null, since 0 days left must still show a pill.
  return days === null ? null : <Pill small {...studentDueBadge(days)} />;
}

type HomeworkCardProps = {
  kind: 'daily' | 'vacation';
  /**
   * Also tells which card is busy, by comparison with the running id.
   */
  id: string | null;
  homework: Homework;
  files: WorkFile[] | null;
  /** The dates as texts, such as "Due: Asar 1, 2082". */
  days: string[];
  badge?: ReactNode;
};

/** A homework in the student's list, with its files, and with its submissions or a button to hand it in. */
function HomeworkCard({ kind, id, homework, files, days, badge }: HomeworkCardProps) {
  // `running` is the id of the homework that is being handed in. If it is "h1", the button of card
  // h1 is busy and that of card h2 is disabled. If it is empty, both can be pressed.
  const { submit, running } = useSubmitWork(kind, 'list');
  const submitting = useUploadLabel('Submitting…');
  // hasSubmissions decides both the pill and the end of the card, so the button is gone once there
  // is an attempt. The facts are their own keys, which works because "Start:", "End:" and "pts"
  // keep them apart even if the two dates are equal.
  return (
    <Card style={{ gap: Spacing.md }}>
      <CardTop
        icon={FileText}
        title={homework.subjectName}
        text={homework.title}
        pills={
          <>
            {badge}
            {hasSubmissions(homework) ? <Pill small text="Submitted" colors={pairOf('emerald')} /> : null}
          </>
        }
        onPress={() =>
          openRoute('/(mainScreen)/homework/[id]', {
            id: id ?? '',
            homework: recordParam(homework),
            type: kind,
          })
        }
      >
        {homework.description ? (
          <Words quiet lines={2}>
            {homework.description}
          </Words>
        ) : null}
        <Line wrap gap="md">
          {[...days, ...(hasPoints(homework.points) ? [`${homework.points} pts`] : [])].map((fact) => (
            <Words key={fact} size="sm" strong quiet>
              {fact}
            </Words>
          ))}
        </Line>
      </CardTop>
      {files?.length ? <AttachedFiles files={files} /> : null}
      {hasSubmissions(homework) ? (
        <Submissions homework={homework} />
      ) : (
        <Button
          label="Submit Homework"
          of={homework.title}
          icon={Upload}
          busyLabel={submitting}
          disabled={!!running && running !== id}
          busy={!!running && running === id}
          onPress={() => void submit(homework)}
        />
      )}
    </Card>
  );
}

function AttachedFiles({ files }: { files: WorkFile[] }) {
  // Holds the controller of the download that is under way, handed over through `onWait`, and the
  // sheet is open as long as there is one. One state serves all files, so they share one sheet.
  // Closing the sheet only aborts the download and doesn't clear the state. The sheet goes away
  // when `onWait` is called without a controller.
  const [running, setRunning] = useState<AbortController>();
  return (
    <Inset style={{ gap: Spacing.xs }}>
      <Words size="sm" strong>
        Attached Files
      </Words>
      {files.map((file) => (
        <Press
          key={file.fileId}
          role="button"
          aria-label={`Download ${file.fileName || 'File'}`}
          onPress={() =>
            downloadWorkFile(file, { fallbackName: `homework_file_${Date.now()}`, short: true, onWait: setRunning })
          }
          style={({ pressed }) => ({ minHeight: 40, justifyContent: 'center', opacity: pressed ? 0.6 : 1 })}
        >
          <IconWords icon={Download} lines={1} color={Colors.primary}>
            {file.fileName || 'File'}
          </IconWords>
        </Press>
      ))}
      <DownloadSheet open={!!running} onClose={() => running?.abort()} />
    </Inset>
  );
}

/**
 * Drawn only if there are submissions. The score needs two sources: the marks belong to the
 * attempt, the points to the homework. The attempt numbers come from attemptsOf and not from the
 * position in this list.
 */
const Submissions = ({ homework }: { homework: Homework }) => (
  <Inset style={{ gap: Spacing.md }}>
    {attemptsOf(homework.submissions).map((one) => (
      <View key={one.submissionId} style={{ gap: 2 }}>
        <Fact apart label="Attempt" value={`#${one.attempt}`} />
        <Fact apart label="Submitted" value={formatWorkDate(one.submissionDate)} />
        <Fact apart label="Score" value={scoreOf(one.marks, homework.points)} color={Deep.green} />
        <Fact apart label="Status" value={one.status} color={Colors.primary} />
      </View>
    ))}
  </Inset>
);
