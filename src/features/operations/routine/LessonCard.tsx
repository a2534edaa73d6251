/*
 * Draws the two kinds of card that make up a day: a lesson, which can be tapped and may be marked
 * as running, and a break, which can't be tapped. Their types are derived from the query for the
 * routine, so a change of its fields shows up here as a type error. A lesson joins the fields of a
 * period with those of one of its subjects, so that one period can give several cards.
 */
import BookOpen from 'lucide-react-native/icons/book-open';
import Clock from 'lucide-react-native/icons/clock';
import Coffee from 'lucide-react-native/icons/coffee';
import User from 'lucide-react-native/icons/user';
import type { ResultOf } from '@/api/graphql';
import type { GET_CLASS_ROUTINE_BY_PARENT } from '@/api/parent';
import { timesOf } from '@/common/day/lessons';
import { Card, Column, Line } from '@/ui/Card';
import { IconSquare } from '@/ui/IconRows';
import { IconWords } from '@/ui/IconWords';
import { Pill } from '@/ui/Pill';
import { Colors, RoleColors } from '@/ui/tokens';
import { Words } from '@/ui/Words';

/**
 * NonNullable removes the null that the schema allows at each level. Without it, the type of a
 * list's elements couldn't be taken with [number].
 */
type Routine = NonNullable<ResultOf<typeof GET_CLASS_ROUTINE_BY_PARENT>['getClassRoutineByParent']>;
type Period = NonNullable<Routine['periods']>[number];
type Subject = NonNullable<Period['subjects']>[number];
type Break = NonNullable<Routine['breakTime']>[number];

/** One subject of a period. `all` has every subject that is taught in that period. */
export type Lesson = Omit<Period, 'subjects'> & Subject & { all: readonly Subject[] };

const { primary, light } = RoleColors.Parent;

type LessonCardProps = { lesson: Lesson; isNow: boolean; onPress: () => void };

/**
 * The caller decides whether the lesson is running, which changes the frame, the background and
 * the pill. The lines for the period and the teacher are left out when they are empty, so the
 * height of a card varies.
 */
export const LessonCard = ({ lesson, isNow, onPress }: LessonCardProps) => (
  <Card framed onPress={onPress} style={isNow ? { borderColor: primary, backgroundColor: light } : undefined}>
    <Line gap="md" top>
      <IconSquare icon={BookOpen} tone={[light, primary]} size={40} />
      <Column gap={4}>
        <Words size="md" bold>
          {lesson.subjectName}
        </Words>
        {lesson.periodName ? <Words quiet>{lesson.periodName}</Words> : null}
        <IconWords icon={Clock} quiet>
          {timesOf(lesson, ' - ')}
        </IconWords>
        {lesson.teacherName ? (
          <IconWords icon={User} quiet>
            {lesson.teacherName}
          </IconWords>
        ) : null}
      </Column>
      {isNow ? <Pill small dot text="Now" colors={[primary, Colors.textOnPrimary]} /> : null}
    </Line>
  </Card>
);

/**
 * Takes the fields of the break as its props, so the caller spreads the break into it.
 * `accessible` makes the card a single element for screen readers, which read the name and the
 * time together.
 */
export const BreakCard = (pause: Break) => (
  <Card framed accessible style={{ backgroundColor: Colors.surfaceAlt }}>
    <Line gap="md">
      <IconSquare icon={Coffee} tone="slate" size={40} />
      <Column gap={4}>
        <Words size="md" strong quiet>
          {pause.breakName}
        </Words>
        <IconWords icon={Clock} quiet>
          {timesOf(pause, ' - ')}
        </IconWords>
      </Column>
    </Line>
  </Card>
);
