/*
 * Draws one worksheet for both the principal's and the teacher's list: title, subject and class,
 * origin, description and files. The screens add what differs between them through `assigned`,
 * which stands above the files, and `children`, which stands below. `Box` frames the files here
 * and is exported so that a screen can give its own part the same look.
 */
import Download from 'lucide-react-native/icons/download';
import FileText from 'lucide-react-native/icons/file-text';
import type { ReactNode } from 'react';
import type { ResultOf } from '@/api/graphql';
import type { GET_ASSIGNED_WORKSHEETS } from '@/api/teacher';
import { Card, Column, Line } from '@/ui/Card';
import { IconSquare } from '@/ui/IconRows';
import { Pill } from '@/ui/Pill';
import { joinParts } from '@/ui/text';
import { Colors, Spacing, type Tone } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { openFile } from '../openFile';

/**
 * One element of the teacher's answer, with null taken off the list. The principal's rows come
 * from another query but are passed as this type too, so a field added to one query and used here
 * must be in both.
 */
export type WorksheetRecord = NonNullable<ResultOf<typeof GET_ASSIGNED_WORKSHEETS>['getAssignedWorksheets']>[number];

type WorksheetCardProps = {
  worksheet: WorksheetRecord;
  /** The subject to show if the worksheet doesn't name one. */
  subject?: string | null;
  /** The colour of the "Library" label on worksheets of the public library. */
  libraryTone?: Tone;
  /** Shows to whom or when the worksheet was assigned. */
  assigned?: ReactNode;
  /** Stands below the files, such as a button. */
  children?: ReactNode;
};

/**
 * The rest of the record keeps the name `worksheet`, so its own `subject` doesn't clash with the
 * prop. The record's subject wins, then the prop, then the word "Worksheet"; an empty string falls
 * through like null. With no subject in the record, the prop "Maths" and the class "Class 8", the
 * line reads "Maths | Class 8". A file without a URL is still listed, but can't be pressed and has
 * a greyed icon.
 */
export const WorksheetCard = ({
  worksheet: { title, description, isPublic, files, ...worksheet },
  subject,
  libraryTone = 'slate',
  assigned,
  children,
}: WorksheetCardProps) => (
  <Card style={{ gap: Spacing.md }}>
    <Line top gap="md">
      <IconSquare icon={FileText} tone="sky" />
      <Column>
        <Words size="md" bold lines={2}>
          {title}
        </Words>
        <Words size="sm" quiet lines={2}>
          {joinParts([worksheet.subject || subject || 'Worksheet', worksheet.className], ' | ')}
        </Words>
      </Column>
      <Pill small text={isPublic ? 'Library' : 'School'} tone={isPublic ? libraryTone : 'slate'} />
    </Line>
    {description ? (
      <Words quiet lines={3}>
        {description}
      </Words>
    ) : null}
    {assigned}
    <Box title="Files">
      {files?.length ? (
        files.map(({ fileId, fileName, fileUrl, fileType }) => (
          <Card
            key={fileId}
            framed
            onPress={fileUrl ? () => openFile(fileUrl) : undefined}
            style={{ padding: Spacing.md }}
          >
            <Line>
              <Download size={18} color={fileUrl ? Colors.primary : Colors.textDisabled} />
              <Column>
                <Words lines={1}>{fileName}</Words>
              </Column>
              {fileType ? (
                <Words size="xs" quiet capitals lines={1} style={{ maxWidth: '40%' }}>
                  {fileType}
                </Words>
              ) : null}
            </Line>
          </Card>
        ))
      ) : (
        <Words size="sm" quiet>
          No files attached.
        </Words>
      )}
    </Box>
    {children}
  </Card>
);

/** A titled part of a worksheet's card. */
export const Box = ({ title, children }: { title: string; children: ReactNode }) => (
  <Card framed style={{ padding: Spacing.md, backgroundColor: Colors.surfaceAlt }}>
    <Words size="sm" bold quiet>
      {title}
    </Words>
    {children}
  </Card>
);
