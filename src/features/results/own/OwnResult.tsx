import Award from 'lucide-react-native/icons/award';
import BookOpen from 'lucide-react-native/icons/book-open';
import Percent from 'lucide-react-native/icons/percent';
import TrendingUp from 'lucide-react-native/icons/trending-up';
import Trophy from 'lucide-react-native/icons/trophy';
import type { ReactNode } from 'react';
import { View } from 'react-native';
import type { ExaminationSummary } from '@/common/exams/status';
import { useGlobalRefreshControl } from '@/common/GlobalRefreshControl';
import { useInTime } from '@/core/clock';
import { type Answer, type Asked, explain, Outdated } from '@/data/ask';
import type { Icon } from '@/ui/Button';
import { FailureCard } from '@/ui/ErrorScreen';
import { IconWords } from '@/ui/IconWords';
import { Page } from '@/ui/Page';
import { Placeholder } from '@/ui/Placeholder';
import { SummaryTiles } from '@/ui/SummaryTiles';
import { textIcon } from '@/ui/textIcon';
import { Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { fixed, formatResultRank } from '../formats';
import type { ResultLedgerRow, SubjectResult } from '../records';

const GPA = textIcon('GPA');

type OwnResultProps = {
  examId: string;
  /** The examinations of the student. The title of the screen, which is the name of the examination, comes from here. */
  exams: Asked<readonly ExaminationSummary[] | null | undefined>;
  subtitle: string;
  asked: Answer;
  /** Why the school keeps the result back; undefined if it doesn't. For an empty text the screen says that there is no result. */
  withheld: string | undefined;
  row: ResultLedgerRow | undefined;
  /** With Result V2 there is a single rank. Other results have one in the section and one in the class. */
  isV2: boolean;
  gpaColor: string;
  icons: { withheld: Icon; none: Icon };
  /** The text when there is no result. */
  none: string;
  /** A button to leave the screen. It is shown below a failure, and when the school keeps the result back. */
  wayOut?: ReactNode;
  /** The subjects, already sorted. */
  subjects: readonly SubjectResult[];
  renderSubject: (subject: SubjectResult) => ReactNode;
};

/** A student's result in one examination, or the reason why there is none. */
export function OwnResult({
  examId,
  exams,
  subtitle,
  asked,
  withheld,
  row,
  icons,
  none,
  wayOut,
  ...result
}: OwnResultProps) {
  const title = exams.data?.find((one) => one.examinationId === examId)?.examinationName;
  // The result waits a moment for the title: if a title of two lines came later, it would push the result down.
  const isNamed = useInTime(!exams.loading || exams.data !== undefined);
  return (
    <View style={{ flex: 1 }}>
      <View style={{ padding: Spacing.base, paddingBottom: Spacing.sm }}>
        <Words heading size="lg" bold lines={2}>
          {title || 'Examination Result'}
        </Words>
        {subtitle ? <Words quiet>{subtitle}</Words> : null}
      </View>
      {!isNamed ? (
        <Placeholder text="Loading result..." />
      ) : withheld ? (
        <>
          <Placeholder icon={icons.withheld} title="Result Not Available" text={withheld} />
          {wayOut}
        </>
      ) : row && withheld === undefined ? (
        <Content asked={asked} row={row} {...result} />
      ) : asked.loading ? (
        <Placeholder text="Loading result..." />
      ) : asked.error && withheld === undefined ? (
        <View style={{ padding: Spacing.base }}>
          <FailureCard text={explain(asked.error)} onRetry={asked.refetch}>
            {wayOut}
          </FailureCard>
        </View>
      ) : (
        <Placeholder icon={icons.none} title="No Result Found" text={none} />
      )}
    </View>
  );
}

type ContentProps = Pick<OwnResultProps, 'asked' | 'isV2' | 'gpaColor' | 'subjects' | 'renderSubject'> & {
  row: ResultLedgerRow;
};

function Content({ asked, row, isV2, gpaColor, subjects, renderSubject }: ContentProps) {
  const refreshControl = useGlobalRefreshControl();
  const percentage = fixed(row.percentage, 2, '');
  return (
    <Page reload={refreshControl} gap="md">
      <Outdated asked={asked} />
      <SummaryTiles
        tiles={[
          [Trophy, isV2 ? 'Rank' : 'Section Rank', formatResultRank(row.totalGrade, row.sectionRank ?? row.rank)],
          ...(isV2 ? [] : [[Award, 'Class Rank', formatResultRank(row.totalGrade, row.classRank)] as const]),
          [TrendingUp, 'Total Marks', fixed(row.totalMarks, 2, 'N/A')],
          [Percent, 'Percentage', percentage ? `${percentage}%` : 'N/A'],
          [GPA, 'GPA', fixed(row.totalGradePoint, 1, 'N/A'), gpaColor],
        ]}
      />
      <IconWords icon={BookOpen} tint heading size="lg" bold>
        Subject Results
      </IconWords>
      {subjects.map(renderSubject)}
    </Page>
  );
}
