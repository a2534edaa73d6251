/*
 * Draws the page of one homework or assignment from values that its caller has already put into
 * words. From top to bottom come the title with its badges, the facts, the files, the part for
 * handing in and the submissions; the last three are left out when they have no content. The only
 * state is the pressed file. File rows in both places set it, which opens the one `FileSheet`, and
 * closing the sheet clears it.
 */
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import CircleCheck from 'lucide-react-native/icons/circle-check';
import FileText from 'lucide-react-native/icons/file-text';
import { type ReactNode, useState } from 'react';
import { useGlobalRefreshControl } from '@/common/GlobalRefreshControl';
import { Card, Column, Inset, Line } from '@/ui/Card';
import { Fact } from '@/ui/Fact';
import { IconWords } from '@/ui/IconWords';
import { Page } from '@/ui/Page';
import { Pill } from '@/ui/Pill';
import { Press } from '@/ui/Press';
import { Section } from '@/ui/Section';
import { Colors, Spacing, tint } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { hasPoints, type WorkFile, type WorkSubmission } from '../work';
import { FileSheet } from './FileSheet';

/**
 * Takes only the fields that the card shows. Everything that needs a calendar or a calculation
 * comes in as finished text.
 */
type Submission = Pick<WorkSubmission, 'submissionId' | 'status' | 'remarks' | 'files'> & {
  /**
   * Already written out, since the callers differ in calendar and style.
   */
  date: string;
  /** Lines of text, such as "Attempt #2" and "Score: 8 / 10". */
  lines: (string | null)[];
};

/**
 * What the page builders make from a record. A screen spreads it into `WorkDetail` and can replace
 * single parts, as the student's homework page does with `submissions`.
 */
export type WorkPage = {
  /**
   * Also builds the headings: "Homework" gives "Homework Details", "Homework Files" and "Submit
   * Homework".
   */
  kind: 'Homework' | 'Assignment';
  title: string | null;
  /**
   * `false` is skipped, so that a caller can write a condition before a badge. The text is also
   * the key, so two badges of a page must not have the same text. The colour is used for the text
   * and, as a light tint, behind it.
   */
  badges: (readonly [text: string, color: string] | false)[];
  /** The values by their labels, such as "Due Date". */
  facts: Record<string, string | null>;
  /** The label of the due date, which is shown in red. */
  due: string;
  /**
   * May be left out, as the assignment pages do; it then counts as null. `hasPoints` decides
   * whether the box appears.
   */
  points?: string | number | null;
  /**
   * Null and an empty list both hide the section.
   */
  files: WorkFile[] | null;
  submissions: Submission[];
};

type WorkDetailProps = WorkPage & {
  /** The text and the button for handing in; null if the work was handed in and can't be handed in again. */
  handIn: ReactNode;
  /** Gives the name of a downloaded copy if the file has none. Without this function, files can only be opened. */
  fallbackName?: () => string;
};

/** The page of one homework or assignment. It only shows its props, and doesn't ask the server. */
export function WorkDetail({
  kind,
  title,
  badges,
  facts,
  due,
  points = null,
  files,
  handIn,
  submissions,
  fallbackName,
}: WorkDetailProps) {
  // Holds the whole file and not just its ID, because it may come from the work itself or from any
  // of its submissions.
  const [file, setFile] = useState<WorkFile>();
  return (
    <>
      <Page reload={useGlobalRefreshControl()} gap="lg">
        <Card>
          <Words heading size="xl" bold>
            {title}
          </Words>
          <Line wrap>
            {badges.map((badge) =>
              badge ? <Pill key={badge[0]} dot text={badge[0]} colors={[tint(badge[1], '1A'), badge[1]]} /> : null,
            )}
          </Line>
        </Card>
        <Section title={`${kind} Details`}>
          <Card style={{ gap: Spacing.md }}>
            {Object.entries(facts).map(([name, value]) => (
              <Fact
                key={name}
                label={name}
                value={
                  <Words color={name === due ? Colors.error : undefined} style={{ maxWidth: '100%' }}>
                    {value}
                  </Words>
                }
              />
            ))}
            {hasPoints(points) ? (
              <Inset>
                <Fact apart label="Points" value={points} />
              </Inset>
            ) : null}
          </Card>
        </Section>
        {files?.length ? (
          <Section title={`${kind} Files`}>
            <Card>
              <Words quiet>{`Review these files before submitting your ${kind.toLowerCase()}`}</Words>
              {files.map((one) => (
                <FileRow
                  key={one.fileId}
                  name={one.fileName || 'File'}
                  note="PDF Document"
                  onPress={() => setFile(one)}
                />
              ))}
            </Card>
          </Section>
        ) : null}
        {handIn ? (
          <Section title={`Submit ${kind}`}>
            <Card style={{ gap: Spacing.md }}>{handIn}</Card>
          </Section>
        ) : null}
        {submissions.length ? (
          <Section title="Your Submissions">
            {submissions.map((one) => (
              <SubmissionCard key={one.submissionId} submission={one} onFile={setFile} />
            ))}
          </Section>
        ) : null}
      </Page>
      <FileSheet file={file} onClose={() => setFile(undefined)} fallbackName={fallbackName} />
    </>
  );
}

/**
 * The card hands a pressed file up to the page, which owns the sheet.
 */
type SubmissionCardProps = { submission: Submission; onFile: (file: WorkFile) => void };

/**
 * Null lines, such as a missing score, are skipped. Each line is its own key, so the lines of one
 * submission must differ from each other. `files` can be null, and then the heading above them is
 * left out too.
 */
const SubmissionCard = ({ submission, onFile }: SubmissionCardProps) => (
  <Card>
    <Line apart wrap>
      <IconWords icon={CircleCheck} gap="xs" strong color={Colors.success} style={{ textTransform: 'capitalize' }}>
        {submission.status}
      </IconWords>
      <Words size="sm" quiet>
        {submission.date}
      </Words>
    </Line>
    {submission.lines.map((line) => line && <Words key={line}>{line}</Words>)}
    {submission.remarks ? <Words quiet>{submission.remarks}</Words> : null}
    {submission.files?.length ? <Words strong>Submitted Files:</Words> : null}
    {submission.files?.map((file) => (
      <FileRow key={file.fileId} name={file.fileName || 'Submission File'} onPress={() => onFile(file)} />
    ))}
  </Card>
);

/**
 * One row for both kinds of files. The caller supplies the name to show when a file has none, and
 * only the files of the work itself come with a `note`. The row fades to 0.6 while it is pressed.
 */
const FileRow = ({ name, note, onPress }: { name: string; note?: string; onPress: () => void }) => (
  <Press role="button" onPress={onPress} style={({ pressed }) => ({ opacity: pressed ? 0.6 : 1 })}>
    <Inset>
      <Line gap="md">
        <FileText size={22} color={Colors.primary} />
        <Column>
          <Words strong lines={2}>
            {name}
          </Words>
          {note ? (
            <Words size="sm" quiet>
              {note}
            </Words>
          ) : null}
        </Column>
        <ChevronRight size={18} color={Colors.textTertiary} />
      </Line>
    </Inset>
  </Press>
);
