import type { ReactNode } from 'react';
import type { Icon } from '@/ui/Button';
import { Card, Line } from '@/ui/Card';
import { Words } from '@/ui/Words';

type Text = string | null | undefined;

/** What names a class period on a day, to the server and here. */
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

/** The same for a row of one day's list. */
export const periodId = (period: Parameters<typeof periodKey>[1]) => Object.values(periodKey('', period)).join(' ');

type PeriodCardProps = {
  icon: Icon;
  color: string;
  subject: Text;
  badge?: ReactNode;
  lines: readonly Text[];
  /** What became of the period, or can be done about it. */
  children?: ReactNode;
};

/** A class period of some day, as those see it who look after the lessons of others. */
export const PeriodCard = ({ icon: Picture, color, subject, badge, lines, children }: PeriodCardProps) => (
  <Card style={{ gap: 4 }}>
    <Line>
      <Picture size={18} color={color} />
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
