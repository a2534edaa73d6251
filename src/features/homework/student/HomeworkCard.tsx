import Download from 'lucide-react-native/icons/download';
import FileText from 'lucide-react-native/icons/file-text';
import Upload from 'lucide-react-native/icons/upload';
import { useState } from 'react';
import { Pressable, View } from 'react-native';
import { useNow } from '@/core/clock';
import { recordParam } from '@/core/recordParam';
import { openRoute } from '@/shell/openRoute';
import { Button } from '@/ui/Button';
import { Card, Line } from '@/ui/Card';
import { Pill } from '@/ui/Pill';
import { Colors, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import type { useSubmitWork } from '../useSubmitWork';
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
import { DownloadSheet, downloadWorkFile } from '../workFiles';
import { box, CardTop, Fact } from './CardTop';

type Homework = DailyHomeworkRecord | VacationHomeworkRecord;

type HomeworkCardProps = ReturnType<typeof useSubmitWork> & {
  kind: 'daily' | 'vacation';
  id: string | null;
  work: Homework;
  files: WorkFile[] | null;
  /** In words. */
  days: string[];
  /** Says how many days are left until then. */
  end?: DailyHomeworkRecord['dueDate'];
};

/** One homework in the student's list. Its top opens the page; files and what is handed in stand below, as buttons of their own. */
export const HomeworkCard = ({ kind, id, work, files, days, end = null, submit, running }: HomeworkCardProps) => (
  <Card style={{ gap: Spacing.md, marginBottom: Spacing.md }}>
    <CardTop
      icon={FileText}
      title={work.subjectName}
      text={work.title}
      pills={
        <>
          <DaysLeft end={end} />
          {hasSubmissions(work) ? <Pill small text="Submitted" colors={['#D1FAE5', '#059669']} /> : null}
        </>
      }
      onPress={() =>
        openRoute(`/(mainScreen)/homework/${encodeURIComponent(id ?? '')}`, {
          homework: recordParam(work),
          type: kind,
        })
      }
    >
      {work.description ? (
        <Words quiet lines={2}>
          {work.description}
        </Words>
      ) : null}
      <Line wrap gap="md">
        {[...days, ...(hasPoints(work.points) ? [`${work.points} pts`] : [])].map((fact) => (
          <Words key={fact} size="sm" strong quiet>
            {fact}
          </Words>
        ))}
      </Line>
    </CardTop>
    {files?.length ? <AttachedFiles files={files} /> : null}
    {hasSubmissions(work) ? (
      <Submissions work={work} />
    ) : (
      <Button
        label="Submit Homework"
        icon={Upload}
        busyLabel="Submitting…"
        busy={!!running}
        onPress={() => void submit(work)}
      />
    )}
  </Card>
);

function DaysLeft({ end }: Pick<HomeworkCardProps, 'end'>) {
  const days = dueDaysLeft(end, useNow());
  return days === null ? null : <Pill small {...studentDueBadge(days)} />;
}

function AttachedFiles({ files }: { files: WorkFile[] }) {
  const [waiting, setWaiting] = useState(false);
  return (
    <View style={{ ...box, gap: Spacing.xs }}>
      <Words size="sm" strong>
        Attached Files
      </Words>
      {files.map((file) => (
        <Pressable
          key={file.fileId}
          role="button"
          aria-label={`Download ${file.fileName}`}
          onPress={() =>
            downloadWorkFile(file, { nameless: `homework_file_${Date.now()}`, short: true, onWait: setWaiting })
          }
          style={({ pressed }) => ({ minHeight: 40, justifyContent: 'center', opacity: pressed ? 0.6 : 1 })}
        >
          <Line>
            <Download size={18} color={Colors.primary} />
            <Words lines={1} color={Colors.primary}>
              {file.fileName}
            </Words>
          </Line>
        </Pressable>
      ))}
      <DownloadSheet open={waiting} onClose={() => setWaiting(false)} />
    </View>
  );
}

const Submissions = ({ work }: { work: Homework }) => (
  <View style={{ ...box, gap: Spacing.md }}>
    {attemptsOf(work.submissions).map((one) => (
      <View key={one.submissionId} style={{ gap: 2 }}>
        <Fact name="Attempt" value={`#${one.attempt}`} />
        <Fact name="Submitted" value={formatWorkDate(one.submissionDate)} />
        <Fact name="Score" value={scoreOf(one.marks, work.points)} color="#047857" />
        <Fact name="Status" value={one.status} color={Colors.primary} />
      </View>
    ))}
  </View>
);
