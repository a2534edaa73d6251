import type { ComponentProps } from 'react';
import { DayButton } from '@/calendar/DayButton';
import type { Register } from '@/data/register';
import { announce } from '@/platform/announce';
import { ButtonRow } from '@/ui/ButtonRow';
import { Line } from '@/ui/Card';
import { type Figure, Figures } from '@/ui/Figures';
import { Words } from '@/ui/Words';
import { type DayMark, dayMarks } from './dayMarks';

type DayToolsProps = Pick<ComponentProps<typeof DayButton>, 'onDay' | 'onOpen'> & {
  day: string;
  register: Register<DayMark>;
  /** How many people are in the list; undefined until it has loaded. */
  total: number | undefined;
  sums: readonly (readonly [label: string, count: number, color: string])[];
  hints: readonly string[];
};

/** The part above the rows of a day's register: the day, how many people have each mark, and buttons that mark everybody. */
export const DayTools = ({ register, total, sums, hints, ...day }: DayToolsProps) => (
  <>
    <DayButton {...day} title="Select Attendance Date" label="Attendance Date (Tap to change)" english="long" />
    <Figures
      items={[
        ['Total', total ?? '—'],
        ...sums.map(([label, sum, ink]): Figure => [label, total === undefined ? '—' : sum, ink]),
      ]}
    />
    {total ? (
      <ButtonRow
        buttons={(['present', 'absent'] as const).map((mark) => {
          const { icon, text, color, ground } = dayMarks[mark];
          return { ...allButton(register, mark), icon, colors: [text, color, ground] };
        })}
      />
    ) : null}
    <Line wrap apart style={{ rowGap: 0 }}>
      {hints.map((hint) => (
        <Words key={hint} size="xs" quiet>
          {hint}
        </Words>
      ))}
    </Line>
  </>
);

/** The label and the action of a button that gives everybody the same mark, such as "All Present". */
export function allButton(register: Register<DayMark>, mark: 'present' | 'absent') {
  const label = `All ${dayMarks[mark].label}`;
  const onPress = () => {
    register.markAll(mark);
    announce(label);
  };
  return { label, onPress };
}
