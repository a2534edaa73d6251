/*
 * Draws today's lessons and breaks as one vertical timeline, with a dot and a card for each entry.
 * The two lists are merged and put in order, and each entry is then told apart by its fields and
 * turned into the same kind of Row. The caller supplies what differs between its users: the
 * colour, the extra text for a lesson, the text for an empty day and which lesson comes next.
 */
import BookOpen from 'lucide-react-native/icons/book-open';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import Clock from 'lucide-react-native/icons/clock';
import Coffee from 'lucide-react-native/icons/coffee';
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { inOrder, type Name, periodLine, type Time, type Times, timesOf } from '@/common/day/lessons';
import type { Icon } from '@/ui/Button';
import { Card, Column, Edge, EmptyCard, Line } from '@/ui/Card';
import { IconSquare } from '@/ui/IconRows';
import { Pill } from '@/ui/Pill';
import { joinParts } from '@/ui/text';
import { Colors, Spacing, type Tone, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';

type Lesson = Times & { periodId: Name; periodName: Name; subjects: readonly { subjectName: Name }[] };
/**
 * `breakTimeId` is also the mark that tells a break from a lesson in the merged list, so a lesson
 * must not carry a field of that name.
 */
type Break = Times & { breakTimeId: Name; breakName: Name };

/**
 * Generic so that `more` receives the caller's own lesson type, with fields that Lesson does not
 * know. `next` is compared by identity, so it must be the very object from `lessons`; an equal
 * copy would leave no row marked.
 */
type DayTimelineProps<Of extends Lesson> = {
  lessons: readonly Of[];
  next: Of | undefined;
  breaks: readonly Break[] | null | undefined;
  tone: Tone;
  /** Added to the line of a lesson, such as the teacher or the class. */
  more: (lesson: Of) => Name;
  /** The text for a day without lessons. */
  empty: string;
};

/** The lessons and breaks of today, one below the other. */
export function DayTimeline<Of extends Lesson>({ lessons, next, breaks, tone, more, empty }: DayTimelineProps<Of>) {
  // The routine has breaks even for days without lessons. Those breaks are not shown.
  if (!lessons.length) return <EmptyCard icon={Clock} title="No Classes Today" text={empty} />;
  // Breaks may be null, which counts as none. In the rows below, the prefix "break " keeps a
  // break's key apart from a period with the same id. A lesson is titled by its first subject, or
  // by the period's name if that is missing or empty.
  const day = inOrder<Of | Break>([...lessons, ...(breaks ?? [])]);
  return (
    <View style={{ gap: Spacing.sm }}>
      <View style={{ position: 'absolute', top: 16, bottom: 16, left: 5, width: 2, backgroundColor: Colors.border }} />
      {day.map((one) =>
        'breakTimeId' in one ? (
          <Row
            key={`break ${one.breakTimeId}`}
            icon={Coffee}
            tone="amber"
            rest
            time={one.startTime}
            title={one.breakName}
            line={timesOf(one)}
          />
        ) : (
          <Row
            key={one.periodId}
            icon={BookOpen}
            tone={tone}
            next={one === next}
            time={one.startTime}
            title={one.subjects[0]?.subjectName || one.periodName}
            line={joinParts([periodLine(one, '–'), more(one)], '  ·  ')}
            end={<ChevronRight size={18} color={Colors.textTertiary} />}
          />
        ),
      )}
    </View>
  );
}

/**
 * `next` marks the coming lesson and `rest` a break; both are false if left out. `end` is placed
 * at the right edge of the card, where lessons have their arrow.
 */
type RowProps = {
  icon: Icon;
  tone: Tone;
  time: Time;
  title: Name;
  line: string;
  next?: boolean;
  rest?: boolean;
  end?: ReactNode;
};

/**
 * The dot is 12 wide, so its centre is 6 from the left. The line in DayTimeline starts at 5 and is
 * 2 wide, which puts it under the same centre; change these sizes together. The line is drawn
 * before the rows, so the dots cover it.
 */
function Row({ icon, tone, time, title, line, next = false, rest = false, end }: RowProps) {
  const { icon: color } = Tones[tone];
  // Both kinds get a filled dot, but only the next lesson gets a coloured border and the "NEXT"
  // pill, and only a break gets the coloured edge.
  const marked = next || rest;
  return (
    <View accessible style={{ flexDirection: 'row', alignItems: 'center', gap: Spacing.md }}>
      <View
        style={{
          width: 12,
          height: 12,
          borderRadius: 6,
          borderWidth: 2,
          borderColor: marked ? color : Colors.textDisabled,
          backgroundColor: marked ? color : Colors.surface,
        }}
      />
      <Card style={{ flex: 1, padding: Spacing.md, borderWidth: 1, borderColor: next ? color : Colors.surface }}>
        {rest ? <Edge color={color} /> : null}
        <Line gap="md">
          <IconSquare icon={icon} tone={tone} size={40} />
          <Column>
            <Line>
              <Words size="sm" strong quiet>
                {time}
              </Words>
              {next ? <Pill small text="NEXT" tone={tone} /> : null}
            </Line>
            <Words size="md" bold>
              {title}
            </Words>
            <Words size="sm" quiet>
              {line}
            </Words>
          </Column>
          {end}
        </Line>
      </Card>
    </View>
  );
}
