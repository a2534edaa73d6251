import AlertCircle from 'lucide-react-native/icons/circle-alert';
import CheckCircle from 'lucide-react-native/icons/circle-check';
import Clock from 'lucide-react-native/icons/clock';
import type { ResultOf } from '@/api/graphql';
import type { PRINCIPAL_GET_ALL_FEEDBACKS } from '@/api/principal';
import { nepaliDay } from '@/calendar/written';
import { noticeAge } from '@/common/words';
import { useNow } from '@/core/clock';
import { formatKathmanduDateKey, readInstant } from '@/core/schoolTime';
import { Button } from '@/ui/Button';
import { Card, Line } from '@/ui/Card';
import { Pill } from '@/ui/Pill';
import { useColor } from '@/ui/palette';
import { byWord, capitalised } from '@/ui/text';
import { Colors, RoleColors, Tones, tint } from '@/ui/tokens';
import { Words } from '@/ui/Words';

type Stored = NonNullable<
  NonNullable<ResultOf<typeof PRINCIPAL_GET_ALL_FEEDBACKS>['getAllFeedbacks']>['feedbacks']
>[number];
/** A parent's feedback. The parent's name is missing in the parent's own list. */
export type Feedback = Omit<Stored, 'parent'> & Partial<Pick<Stored, 'parent'>>;

const DAY = 86_400_000;

/** The age in days of 24 hours: "Today", "Yesterday" or "6 days ago". After a week it is the Nepali date. */
function ageInDays(createdAt: Feedback['createdAt'], now: Date) {
  const sent = readInstant(createdAt);
  if (!sent) return 'Invalid Date';
  const days = Math.floor(Math.abs(now.getTime() - sent.getTime()) / DAY);
  if (days > 6) return nepaliDay(formatKathmanduDateKey(sent));
  return ['Today', 'Yesterday'][days] ?? `${days} days ago`;
}

/** Whether a feedback is closed. The status is compared exactly: in other spellings the server may not treat it as closed. */
export const isClosed = ({ status }: Pick<Feedback, 'status'>) => status === 'closed' || status === 'finalclose';

const GREY = '#6B7280';
const COLORS = {
  open: Colors.info,
  seen: RoleColors.Parent.gradient[1],
  working: Colors.warning,
  closed: Colors.success,
  finalclose: Tones.emerald.icon,
  reopened: Colors.error,
};
const iconOf = byWord({ open: Clock, closed: CheckCircle, finalclose: CheckCircle });

type Reader = {
  /** Shown when the category is missing. */
  general: string;
  /** The words before the parent's name. */
  from?: string;
  /** The colours of the statuses that this reader tells apart. */
  colorOf: ReturnType<typeof byWord<string>>;
  /** Words for some statuses. All others are shown as the server writes them, with a capital letter. */
  wordOf?: ReturnType<typeof byWord<string>>;
  age: (createdAt: Feedback['createdAt'], now: Date) => string;
  reopen?: string;
};

const office: Reader = { general: 'General', from: '👤', colorOf: byWord(COLORS), age: noticeAge, reopen: 'Reopen' };
const READERS = {
  office,
  teacher: { ...office, from: 'From:', wordOf: byWord({ finalclose: 'Final Closed' }), reopen: undefined },
  parent: {
    general: 'Uncategorized',
    colorOf: byWord({ open: COLORS.open, closed: COLORS.closed, finalclose: COLORS.closed }),
    age: ageInDays,
    reopen: 'Reopen Feedback',
  },
} satisfies Record<string, Reader>;

type FeedbackCardProps = {
  feedback: Feedback;
  reader: keyof typeof READERS;
  /** Replaces the colour of the screen. */
  color?: string;
  onReopen?: (feedbackId: string) => unknown;
};

/** A parent's feedback and its status. */
export function FeedbackCard({ feedback, reader, color: given, onReopen }: FeedbackCardProps) {
  const color = useColor(given);
  const { general, from, colorOf, wordOf, age, reopen }: Reader = READERS[reader];
  const { feedbackId, message, category, parent, createdAt } = feedback;
  const status = feedback.status ?? '';
  const state = status.toLowerCase();
  const tone = colorOf(state) ?? GREY;
  return (
    <Card>
      <Line apart>
        <Pill text={category?.name || general} colors={[tint(color, '12'), color]} style={{ flexShrink: 1 }} />
        <Pill
          text={wordOf?.(status) ?? (capitalised(status) || 'Unknown')}
          icon={iconOf(state) ?? AlertCircle}
          colors={[tint(tone, '15'), tone]}
        />
      </Line>
      {from && parent?.fullName ? <Words size="sm" quiet>{`${from} ${parent.fullName}`}</Words> : null}
      <Words>{message}</Words>
      <Line apart style={{ paddingTop: 8, borderTopWidth: 1, borderColor: Colors.border }}>
        <Words size="xs" quiet>
          {age(createdAt, useNow())}
        </Words>
        {isClosed(feedback) && onReopen && reopen ? (
          <Button
            label={reopen}
            of={message?.slice(0, 60)}
            color={Colors.success}
            onPress={() => onReopen(feedbackId ?? '')}
            style={{ minHeight: 44 }}
          />
        ) : null}
      </Line>
    </Card>
  );
}
