import ChevronRight from 'lucide-react-native/icons/chevron-right';
import type { ReactElement, ReactNode } from 'react';
import { View } from 'react-native';
import { useNow } from '@/core/clock';
import type { Answer } from '@/data/ask';
import { GrowingList, unpaged } from '@/data/GrowingList';
import type { RefreshControlProps } from '@/platform/RefreshControl';
import type { Icon } from '@/ui/Button';
import { Card, Column, Line } from '@/ui/Card';
import type { Failure } from '@/ui/ErrorScreen';
import { IconSquare, type IconTone } from '@/ui/IconRows';
import { IconWords } from '@/ui/IconWords';
import { Pill } from '@/ui/Pill';
import { useScreenColors } from '@/ui/palette';
import { capitalised } from '@/ui/text';
import { Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { GlobalRefreshControl } from '../GlobalRefreshControl';
import { HomeStatCard, StatRow } from '../HomeStatCard';
import { type ExaminationSummary, type ExamStatusGroup, examStatusGroup, getExaminationStatus } from './status';

/** A label with its text below it, or an icon with the text beside it. */
type FactData = readonly [label: string | Icon, text: string];
type Figure = readonly [label: string, value: number | string, text: string, color: string];

export type ExamLook = {
  /** The background and the text colour of each status. */
  colors: Record<ExamStatusGroup, readonly [ground: string, ink: string]>;
  /** The icon for a type of examination, which is given in lower case. */
  picture: (type: string) => { icon: Icon; tone: IconTone };
  /** Shows only a status that the school has set, and none that is worked out from the dates. */
  asSent?: boolean;
  /** Writes each status with the server's capitals. Without it, "ONGOING" and "Ongoing" look the same. */
  asWritten?: boolean;
  /** Shows the type above the name, and two facts in each row. The type and the labels of the facts are written in capitals. */
  capitals?: boolean;
  facts: (exam: ExaminationSummary) => readonly FactData[];
  /** Numbers above the list. `count` tells how many examinations have a status of the given groups. */
  figures?: (total: number, count: (...groups: ExamStatusGroup[]) => number) => readonly Figure[];
  /** The words below the facts that say what a press opens. */
  action?: string;
  waiting: string;
  failure?: Pick<Failure, 'title' | 'retry'>;
  empty: { icon: Icon; title: string; text: string };
};

type ExamListProps<Exam> = ExamLook & {
  /** The answer that holds the examinations. */
  asked: Answer;
  exams: readonly Exam[] | undefined;
  /** Shown at the top once the examinations have come. */
  head?: ReactNode;
  /** What pulling the list down does. Without it the whole app reloads; with null the list can't be pulled. */
  refreshControl?: ReactElement<RefreshControlProps> | null;
  onOpen: (examinationId: string, exam: Exam) => unknown;
};

/** The examinations of a student, a child or a school. */
export function ExamList<Exam extends ExaminationSummary>({
  asked,
  exams,
  head,
  refreshControl = <GlobalRefreshControl />,
  figures,
  waiting,
  failure,
  empty,
  onOpen,
  ...look
}: ExamListProps<Exam>) {
  const now = useNow();
  const rows = (exams ?? []).map((exam) => ({
    exam,
    status: look.asSent ? (exam.examinationStatus ?? '') : getExaminationStatus(exam, now),
  }));
  const count = (...groups: ExamStatusGroup[]) =>
    rows.filter(({ status }) => groups.includes(examStatusGroup(status))).length;
  const waits = asked.loading && !exams;
  const lost = !rows.length && !waits && asked.error;
  return (
    <GrowingList
      list={unpaged(asked, rows)}
      id={({ exam }) => exam.examinationId}
      row={({ exam, status }) => (
        <ExamCard {...look} exam={exam} status={status} onPress={() => onOpen(exam.examinationId ?? '', exam)} />
      )}
      waiting={waiting}
      failure={failure}
      empty={empty}
      reload={refreshControl}
      top={
        <View style={{ gap: Spacing.md, marginBottom: rows.length ? 0 : -Spacing.md }}>
          {waits || lost ? null : head}
          {figures && rows.length ? (
            <StatRow>
              {figures(rows.length, count).map(([label, value, text, color]) => (
                <HomeStatCard key={label} label={label} value={String(value)} sub={text} border={color} color={color} />
              ))}
            </StatRow>
          ) : null}
        </View>
      }
    />
  );
}

type ExamCardProps = Omit<ExamLook, 'figures' | 'waiting' | 'failure' | 'empty'> & {
  exam: ExaminationSummary;
  status: string;
  onPress: () => unknown;
};

function ExamCard({ exam, status, colors, picture, asWritten, capitals, facts, action, onPress }: ExamCardProps) {
  const { primary } = useScreenColors();
  const group = examStatusGroup(status);
  const type = exam.examinationType ? (
    <Words size="sm" strong={capitals} quiet capitals={capitals}>
      {exam.examinationType}
    </Words>
  ) : null;
  return (
    <Card onPress={onPress} style={{ gap: Spacing.md }}>
      <Line top gap="md">
        <IconSquare size={40} {...picture(exam.examinationType?.toLowerCase() ?? '')} />
        <Column>
          {capitals ? type : null}
          <Words size="md" bold lines={2}>
            {exam.examinationName}
          </Words>
          {capitals ? null : type}
        </Column>
        <Pill
          small
          letters="capitalize"
          text={(asWritten || group === 'other' ? status : capitalised(status.toLowerCase())) || '—'}
          colors={colors[group]}
        />
      </Line>
      <Line top wrap>
        {facts(exam).map(([label, text], at) => (
          <ExamFact key={at} label={label} text={text} capitals={capitals} />
        ))}
      </Line>
      {action ? (
        <Line apart>
          <Words strong color={primary}>
            {action}
          </Words>
          <ChevronRight size={18} color={primary} />
        </Line>
      ) : null}
    </Card>
  );
}

const ExamFact = ({ label: Label, text, capitals }: { label: string | Icon; text: string; capitals?: boolean }) =>
  typeof Label === 'string' ? (
    <View style={{ flexGrow: 1, flexBasis: capitals ? '40%' : undefined, gap: 2 }}>
      <Words size="xs" strong quiet capitals={capitals}>
        {Label}
      </Words>
      <Words size="sm" strong>
        {text}
      </Words>
    </View>
  ) : (
    <IconWords icon={Label} size="sm" strong>
      {text}
    </IconWords>
  );
