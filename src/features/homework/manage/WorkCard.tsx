/*
 * Draws one entry of the list with its details, its two actions, its attachments and its
 * submissions. What differs between homework and assignments is asked of `kind`, and sections for
 * which it gives nothing are left out. The card keeps no state: editing and deleting are passed to
 * the parent, while an attachment is opened from its own row.
 */
import { View } from 'react-native';
import { Button } from '@/ui/Button';
import { Card, Inset, Line } from '@/ui/Card';
import { Pill } from '@/ui/Pill';
import { Press } from '@/ui/Press';
import { Spacing, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { openWorkFile } from '../workFiles';
import { dueDay, type HandedIn, type SetFile, type SetWork, type WorkKind } from './kinds';
import { type ClassChoices, idsIn } from './useClassChoices';

type WorkCardProps = {
  kind: WorkKind;
  work: SetWork;
  /**
   * The work holds only ids; their names are looked up here.
   */
  classes: ClassChoices;
  /**
   * Neither callback gets the work as an argument. The parent binds both to the work of this row.
   */
  onEdit: () => void;
  onDelete: () => void;
};

/** One homework or assignment, as the person who set it sees it. */
export function WorkCard({ kind, work, classes, onEdit, onDelete }: WorkCardProps) {
  const { title, description, points } = work;
  const { words, noun } = kind;
  // The kind knows where its records keep their files. A missing list becomes an empty one, so the
  // checks on `length` below hide the pill and the attachments.
  const files = kind.files(work) ?? [];
  // The reader of submissions is optional. A kind without it gets an empty list, and so no section
  // for them.
  const submissions = kind.submissions?.(work) ?? [];
  // The checks on `length` end in `: null` because a bare `0 && ...` would give React Native the
  // number 0 to draw outside a text element, which is an error. Missing points show as "0 pts".
  return (
    <Card style={{ gap: Spacing.md }}>
      <Line apart top>
        <Words heading size="md" bold style={{ flex: 1 }}>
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
        {(
          [
            ['Edit', Tones.blue.icon, onEdit],
            ['Delete', Tones.red.icon, onDelete],
          ] as const
        ).map(([label, color, onPress]) => (
          <Button
            key={label}
            look="outlined"
            label={label}
            spoken={`${label} ${noun} ${title ?? ''}`}
            color={color}
            onPress={onPress}
            style={{ flex: 1 }}
          />
        ))}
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

/**
 * `words.file` is put directly before the name, so any space between them must be part of that
 * text. The address is handed over as it is, together with the kind's own message `notOpened`.
 */
const FileRow = ({ file: { fileName, fileUrl }, words }: { file: SetFile; words: WorkKind['words'] }) => (
  <Press
    role="button"
    aria-label={`View attachment ${fileName ?? ''}`}
    onPress={() => openWorkFile(fileUrl, words.notOpened)}
    style={({ pressed }) => ({ opacity: pressed ? 0.6 : 1 })}
  >
    <Inset>
      <Line apart>
        <Words lines={1}>{`${words.file}${fileName ?? ''}`}</Words>
        <Words strong color={Tones.blue.icon} style={{ flexShrink: 0 }}>
          View
        </Words>
      </Line>
    </Inset>
  </Press>
);

/**
 * Missing values leave their label with nothing after it. A mark of 0 is still shown, since `??`
 * replaces only null and undefined.
 */
const Submission = ({
  submission: { studentId, submissionDate, marks, status, remarks },
}: {
  submission: HandedIn;
}) => (
  <Inset>
    <Words size="sm" strong>{`Student ID: ${studentId ?? ''}`}</Words>
    <Words size="sm" quiet>{`Submitted: ${dueDay(submissionDate)}`}</Words>
    <Words size="sm" quiet>{`Marks: ${marks ?? ''} | Status: ${status ?? ''}`}</Words>
    {remarks ? <Words size="sm" quiet>{`Remarks: ${remarks}`}</Words> : null}
  </Inset>
);
