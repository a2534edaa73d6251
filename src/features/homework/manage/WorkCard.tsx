import { Pressable, View } from 'react-native';
import { Button } from '@/ui/Button';
import { Card, Line } from '@/ui/Card';
import { Pill } from '@/ui/Pill';
import { Colors, Radius, Spacing, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { openWorkFile } from '../workFiles';
import { dueDay, type HandedIn, type SetFile, type SetWork, type WorkKind } from './kinds';
import { type ClassChoices, idsIn } from './useClassChoices';

type WorkCardProps = {
  kind: WorkKind;
  work: SetWork;
  classes: ClassChoices;
  onEdit: () => void;
  onDelete: () => void;
};

/** One homework or assignment, as the person who set it sees it. */
export function WorkCard({ kind, work, classes, onEdit, onDelete }: WorkCardProps) {
  const { title, description, points } = work;
  const { words, noun } = kind;
  const files = kind.files(work) ?? [];
  const submissions = kind.submissions?.(work) ?? [];
  return (
    <Card style={{ gap: Spacing.md }}>
      <Line apart top>
        <Words heading size="md" bold>
          {title}
        </Words>
        <Pill text={`${points ?? 0} pts`} tone="indigo" style={{ flexShrink: 0 }} />
      </Line>
      <View style={{ gap: 2 }}>
        <Words size="sm" quiet>{`Class: ${classes.name('classId', idsIn(work.classId))}`}</Words>
        <Words size="sm" quiet>{`Section: ${classes.name('sectionIds', idsIn(work.sectionIds))}`}</Words>
        <Words size="sm" quiet>{`Subject: ${classes.name('subjectId', idsIn(work.subjectId))}`}</Words>
      </View>
      {description ? <Words>{description}</Words> : null}
      <Line apart wrap>
        <View>
          {words.days ? (
            <Words size="sm" quiet>
              {words.days}
            </Words>
          ) : null}
          <Words strong>{kind.days(work)}</Words>
        </View>
        {files.length && words.attached ? <Pill text={`📎 ${files.length} ${words.attached}`} tone="emerald" /> : null}
      </Line>
      <Line>
        <Button
          look="outlined"
          label="Edit"
          spoken={`Edit ${noun} ${title ?? ''}`}
          color={Tones.blue.icon}
          onPress={onEdit}
          style={half}
        />
        <Button
          look="outlined"
          label="Delete"
          spoken={`Delete ${noun} ${title ?? ''}`}
          color={Tones.red.icon}
          onPress={onDelete}
          style={half}
        />
      </Line>
      {files.length ? (
        <View style={{ gap: Spacing.xs }}>
          <Words size="sm" strong>
            Attachments:
          </Words>
          {files.map((file, at) => (
            <FileRow key={file.fileId ?? at} file={file} words={words} />
          ))}
        </View>
      ) : null}
      {submissions.length ? (
        <View style={{ gap: Spacing.xs }}>
          <Words size="sm" strong>{`Submissions (${submissions.length})`}</Words>
          {submissions.map((one, at) => (
            <Submission key={one.submissionId ?? at} submission={one} />
          ))}
        </View>
      ) : null}
    </Card>
  );
}

const FileRow = ({ file: { fileName, fileUrl }, words }: { file: SetFile; words: WorkKind['words'] }) => (
  <Pressable
    role="button"
    aria-label={`View attachment ${fileName ?? ''}`}
    onPress={() => openWorkFile(fileUrl, words.notOpened)}
    style={({ pressed }) => ({ ...box, minHeight: 44, justifyContent: 'center', opacity: pressed ? 0.6 : 1 })}
  >
    <Line apart>
      <Words lines={1}>{`${words.file}${fileName ?? ''}`}</Words>
      <Words strong color={Tones.blue.icon} style={{ flexShrink: 0 }}>
        View
      </Words>
    </Line>
  </Pressable>
);

const Submission = ({
  submission: { studentId, submissionDate, marks, status, remarks },
}: {
  submission: HandedIn;
}) => (
  <View style={box}>
    <Words size="sm" strong>{`Student ID: ${studentId ?? ''}`}</Words>
    <Words size="sm" quiet>{`Submitted: ${dueDay(submissionDate)}`}</Words>
    <Words size="sm" quiet>{`Marks: ${marks ?? ''} | Status: ${status ?? ''}`}</Words>
    {remarks ? <Words size="sm" quiet>{`Remarks: ${remarks}`}</Words> : null}
  </View>
);

const half = { flex: 1 };
const box = { gap: 2, padding: Spacing.sm, borderRadius: Radius.sm, backgroundColor: Colors.surfaceAlt };
