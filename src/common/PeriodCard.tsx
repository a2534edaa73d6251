import type { ReactNode } from 'react';
import type { Icon } from '@/ui/Button';
import { Card, Line } from '@/ui/Card';
import { useColor } from '@/ui/palette';
import { Words } from '@/ui/Words';

type Text = string | null | undefined;

/** The ids that together identify a class period on a certain day. */
export const periodKey = (
  date: string,
  { periodId, classId, sectionId, subjectId }: Record<'periodId' | 'classId' | 'sectionId' | 'subjectId', Text>,
) => ({
  date,
  periodId: periodId ?? '',
  classId: classId ?? '',
  sectionId: sectionId ?? '',
  subjectId: subjectId ?? '',
});

/** Names a class period within the list of one day. */
export const periodId = (period: Parameters<typeof periodKey>[1]) => Object.values(periodKey('', period)).join(' ');

type PeriodCardProps = {
  icon: Icon;
  color?: string;
  subject: Text;
  badge?: ReactNode;
  lines: readonly Text[];
  /** Shown below the lines, such as the name of the substitute, or buttons. */
  children?: ReactNode;
};

/** A class period, for principals and others who arrange the lessons of teachers. */
export const PeriodCard = ({ icon: Picture, color, subject, badge, lines, children }: PeriodCardProps) => (
  <Card style={{ gap: 4 }}>
    <Line>
      <Picture size={18} color={useColor(color)} />
      <Words size="md" bold style={{ flex: 1 }}>
        {subject || 'Subject'}
      </Words>
      {badge}
    </Line>
    {lines.map((line) =>
      line ? (
        <Words key={line} quiet>
          {line}
        </Words>
      ) : null,
    )}
    {children}
  </Card>
);
