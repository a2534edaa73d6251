import ChartColumn from 'lucide-react-native/icons/chart-column';
import { nepaliDate } from '@/calendar/written';
import type { Moment } from '@/core/schoolTime';
import { pairOf, Vivid } from '@/ui/tokens';
import type { ExamLook } from './ExamList';

type Pair = readonly [ground: string, ink: string];

/** "Falgun 26, 2081", or a dash while the school has not named the day. */
export const examDay = (day: Moment) => (day ? nepaliDate(day) : '—');

export const FRESH: Pair = ['#DCFCE7', '#15803D'];

/** The bright colours of the states. `pairOf` makes the background and the text colour of each. */
export const brightColors = (pairOf: (color: string) => Pair) => ({
  waiting: pairOf(Vivid.orange),
  running: pairOf(Vivid.green),
  done: pairOf(Vivid.grey),
  cancelled: pairOf(Vivid.red),
  other: pairOf(Vivid.blue),
});

type Own = {
  /** The colours of an examination that is taking place now. */
  running?: Pair;
  /** The colours of every status that the app doesn't know. */
  other?: Pair;
  classTest?: Pair;
  /** The colours of every type of examination that the app doesn't know. */
  otherType?: Pair;
};

/** How the lists of most roles look. Some roles replace a few colours. */
export const examLook = ({
  running = pairOf('emerald'),
  other = pairOf('indigo'),
  classTest = pairOf('emerald'),
  otherType = other,
}: Own = {}) => {
  const types = new Map([
    ['unit test', pairOf('sky')],
    ['terminal', pairOf('violet')],
    ['monthly test', pairOf('amber')],
    ['class test', classTest],
  ]);
  return {
    colors: { waiting: pairOf('amber'), running, done: pairOf('indigo'), cancelled: pairOf('rose'), other },
    picture: (type) => ({ icon: ChartColumn, tone: types.get(type) ?? otherType }),
    facts: (exam) => [
      ['Start', examDay(exam.examinationStartDate)],
      ['End', examDay(exam.examinationEndDate)],
      ['Year', exam.examinationYear ?? '—'],
    ],
  } satisfies Partial<ExamLook>;
};
