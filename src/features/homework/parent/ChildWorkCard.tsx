/*
 * Draws one homework of a child for a parent, with the same layout for daily and vacation
 * homework. Callers pass in what differs between the two: the files, the date lines, the way to
 * write a date, the badge and the text for missing submissions. The card adds the points to the
 * date lines, then lists the file names and ends with the submissions. It keeps no state, and its
 * single action is `onPress`.
 */
import Award from 'lucide-react-native/icons/award';
import Download from 'lucide-react-native/icons/download';
import FileText from 'lucide-react-native/icons/file-text';
import type { ReactNode } from 'react';
import { View } from 'react-native';
import type { Moment } from '@/core/schoolTime';
import type { Icon } from '@/ui/Button';
import { Card, Column, Line } from '@/ui/Card';
import { IconWords } from '@/ui/IconWords';
import { joinParts } from '@/ui/text';
import { Colors, RoleColors, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { type DailyHomeworkRecord, hasPoints, type VacationHomeworkRecord, type WorkFile } from '../work';

type ChildWorkCardProps = {
  /**
   * Only fields that both kinds of record share can be read from this union.
   */
  work: DailyHomeworkRecord | VacationHomeworkRecord;
  /**
   * Separate from `work`, since daily homework holds its files in `homeworkFiles` and vacation
   * homework in `files`. With null or an empty list the section is left out.
   */
  files: readonly WorkFile[] | null;
  /** The dates on the card, such as "Due: Asar 1, 2082". */
  days: readonly (readonly [icon: Icon, text: string])[];
  /** Writes the date of a submission. */
  write: (day: Moment) => string;
  /**
   * Stands at the right end of the top line. The vacation list uses it for the days that are left.
   */
  badge?: ReactNode;
  /** The text to show if nothing was handed in. */
  none?: string;
  onPress: () => void;
};

/** One homework of a child. A press anywhere on the card opens its page. */
export function ChildWorkCard({ work, files, days, write, badge, none, onPress }: ChildWorkCardProps) {
  const { subjectName, title, description, points, submissions } = work;
  // Points become one more line after the dates, so one date and 10 points give two lines. `as
  // const` keeps the new pair a tuple. Without it TypeScript would see a plain array, which
  // doesn't fit the type of `days`.
  const facts = hasPoints(points) ? [...days, [Award, `${points} points`] as const] : days;
  // The position is part of each fact's key because daily homework passes the same due text twice.
  // The bordered section at the end needs submissions or a `none` text. Marks that are null, 0 or
  // not a number add no marks line.
  return (
    <Card onPress={onPress}>
      <Line top>
        <FileText size={20} color={RoleColors.Parent.primary} />
        <Column>
          <Words size="md" bold lines={2}>
            {subjectName}
          </Words>
        </Column>
        {badge}
      </Line>
      <Words strong lines={3}>
        {title}
      </Words>
      <Words quiet lines={3}>
        {description}
      </Words>
      {facts.map(([icon, text], at) => (
        <IconWords key={`${at} ${text}`} icon={icon} size="sm" quiet lines={1}>
          {text}
        </IconWords>
      ))}
      {files?.length ? (
        <>
          <Words size="sm" strong>
            Attached Files:
          </Words>
          {files.map(({ fileId, fileName }, at) => (
            <IconWords key={fileId ?? at} icon={Download} size="sm" quiet lines={1}>
              {fileName ?? ''}
            </IconWords>
          ))}
        </>
      ) : null}
      {submissions?.length || none ? (
        <View style={{ gap: Spacing.xs, paddingTop: Spacing.sm, borderTopWidth: 1, borderColor: Colors.border }}>
          <Words size="sm" strong quiet={!submissions?.length}>
            {submissions?.length ? 'Your Submission:' : none}
          </Words>
          {submissions?.map(({ submissionId, submissionDate, marks, status }, at) => (
            <Words key={submissionId ?? at} size="sm" quiet>
              {joinParts(
                [
                  `Submitted: ${write(submissionDate)}`,
                  Number(marks) ? `Marks: ${marks}` : '',
                  status && `Status: ${status}`,
                ],
                '\n',
              )}
            </Words>
          ))}
        </View>
      ) : null}
    </Card>
  );
}
