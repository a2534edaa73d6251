import BookOpen from 'lucide-react-native/icons/book-open';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import Clock from 'lucide-react-native/icons/clock';
import Coffee from 'lucide-react-native/icons/coffee';
import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import type { Icon } from '@/ui/Button';
import { joinParts } from '@/ui/text';
import { Colors, FontSize, FontWeight, Spacing } from '@/ui/tokens';
import { type Name, periodLine, type Time, type Times, timesOf } from './day';
import { HOME_TONES, type HomeTone } from './homeTile';
import { card, Edge, EmptyCard, ToneIcon, TonePill } from './sections';

type Period = Times & { periodId: Name; periodName: Name; subjects: readonly { subjectName: Name }[] };
type Break = Times & { breakTimeId: Name; breakName: Name };

type DayTimelineProps<Of extends Period> = {
  periods: readonly Of[];
  breaks: readonly Break[] | null | undefined;
  tone: HomeTone;
  /** Who or where, after the name and the times of a period. */
  more: (period: Of) => Name;
  /** What to do with a day off. */
  empty: string;
};

/** The day from the first period to the last, then its breaks. */
export function DayTimeline<Of extends Period>({ periods, breaks, tone, more, empty }: DayTimelineProps<Of>) {
  const rests = breaks ?? [];
  if (!periods.length && !rests.length) return <EmptyCard icon={Clock} title="No Classes Today" text={empty} />;
  return (
    <View style={{ gap: Spacing.sm }}>
      <View style={{ position: 'absolute', top: 16, bottom: 16, left: 5, width: 2, backgroundColor: Colors.border }} />
      {periods.map((period, at) => (
        <Row
          key={period.periodId}
          icon={BookOpen}
          tone={tone}
          next={at === 0}
          time={period.startTime}
          title={period.subjects[0]?.subjectName || period.periodName}
          line={joinParts([periodLine(period, '–'), more(period)], '  ·  ')}
          end={<ChevronRight size={18} color={Colors.textTertiary} />}
        />
      ))}
      {rests.map((rest) => (
        <Row
          key={rest.breakTimeId}
          icon={Coffee}
          tone="amber"
          rest
          time={rest.startTime}
          title={rest.breakName}
          line={timesOf(rest)}
        />
      ))}
    </View>
  );
}

type RowProps = {
  icon: Icon;
  tone: HomeTone;
  time: Time;
  title: Name;
  line: string;
  next?: boolean;
  rest?: boolean;
  end?: ReactNode;
};

function Row({ icon: picture, tone, time, title, line, next = false, rest = false, end }: RowProps) {
  const { icon } = HOME_TONES[tone];
  return (
    <View accessible style={{ flexDirection: 'row', alignItems: 'center', gap: Spacing.md }}>
      <View
        style={{
          width: 12,
          height: 12,
          borderRadius: 6,
          borderWidth: 2,
          borderColor: next || rest ? icon : Colors.textDisabled,
          backgroundColor: next || rest ? icon : Colors.surface,
        }}
      />
      <View
        style={{
          ...card,
          flex: 1,
          flexDirection: 'row',
          alignItems: 'center',
          gap: Spacing.md,
          padding: Spacing.md,
          borderWidth: 1,
          borderColor: next ? icon : Colors.surface,
        }}
      >
        {rest ? <Edge color={icon} /> : null}
        <ToneIcon icon={picture} tone={tone} />
        <View style={{ flex: 1, gap: 2 }}>
          <View style={{ flexDirection: 'row', alignItems: 'center', gap: Spacing.sm }}>
            <Text style={{ fontSize: FontSize.sm, fontWeight: FontWeight.semibold, color: Colors.textSecondary }}>
              {time}
            </Text>
            {next ? <TonePill tone={tone} ink={Colors.text} text="NEXT" /> : null}
          </View>
          <Text style={{ fontSize: FontSize.md, fontWeight: FontWeight.bold, color: Colors.text }}>{title}</Text>
          <Text style={{ fontSize: FontSize.sm, color: Colors.textSecondary }}>{line}</Text>
        </View>
        {end}
      </View>
    </View>
  );
}
