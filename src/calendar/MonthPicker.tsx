import ChevronDown from 'lucide-react-native/icons/chevron-down';
import ChevronLeft from 'lucide-react-native/icons/chevron-left';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { useRef, useState } from 'react';
import { type ScrollViewInstance, View } from 'react-native';
import { heardAs } from '@/platform/heard';
import { Button, IconButton } from '@/ui/Button';
import { Line } from '@/ui/Card';
import { Press } from '@/ui/Press';
import { Sheet } from '@/ui/Sheet';
import { ScrollView } from '@/ui/scrolling';
import { Colors, Radius, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { LAST_YEAR, START_YEAR } from './bs';
import { type BsMonth, stepMonth } from './months';

type MonthPickerProps = {
  open: boolean;
  onClose: () => void;
  month: BsMonth;
  onMonth: (month: BsMonth) => void;
  monthNames: readonly string[];
  yearName?: (year: number) => string;
  /** How many years before and after the shown one can be chosen. */
  reach?: number;
  /** The text of the button that closes the lists without a choice. */
  closeLabel?: string;
};

type MonthBarProps = Omit<MonthPickerProps, 'open' | 'onClose'> & {
  /** A line under the month. */
  below?: string;
  /** Called in place of `onMonth` when a month or a year was chosen from the lists, and not by an arrow. */
  onJump?: (month: BsMonth) => void;
};

/** The shown month between arrows to the months before and after it. A press on the month opens lists of months and years. */
export function MonthBar({ below = 'Tap to change', onJump, ...picker }: MonthBarProps) {
  const { month, onMonth, monthNames, yearName = String } = picker;
  const [choosing, setChoosing] = useState(false);
  const name = `${monthNames[month.month - 1]} ${yearName(month.year)}`;
  const arrow = (label: string, icon: typeof ChevronLeft, to: BsMonth | undefined) => (
    <IconButton
      label={label}
      icon={icon}
      color={to ? Colors.text : Colors.textDisabled}
      disabled={!to}
      onPress={() => to && onMonth(to)}
      style={{ minWidth: 44, minHeight: 44 }}
    />
  );
  return (
    <Line style={{ gap: 0, paddingHorizontal: Spacing.xl }}>
      {arrow('Previous month', ChevronLeft, stepMonth(month, -1))}
      <Press
        role="button"
        {...heardAs(`${name}, ${below}`)}
        onPress={() => setChoosing(true)}
        style={({ pressed }) => ({
          flex: 1,
          minHeight: 44,
          alignItems: 'center',
          justifyContent: 'center',
          opacity: pressed ? 0.6 : 1,
        })}
      >
        <Line gap="xs">
          <Words size="lg" bold lines={1} adjustsFontSizeToFit>
            {name}
          </Words>
          <ChevronDown size={16} color={Colors.textSecondary} />
        </Line>
        <Words size="sm" quiet>
          {below}
        </Words>
      </Press>
      {arrow('Next month', ChevronRight, stepMonth(month, 1))}
      <MonthPicker
        {...picker}
        open={choosing}
        onClose={() => setChoosing(false)}
        onMonth={(to) => {
          setChoosing(false);
          (onJump ?? onMonth)(to);
        }}
      />
    </Line>
  );
}

/** A list of the months and one of the years. It leads to another month of the shown year, or to the same month of another year. */
function MonthPicker({
  open,
  onClose,
  month,
  onMonth,
  monthNames,
  yearName = String,
  reach = 2,
  closeLabel = 'Close',
}: MonthPickerProps) {
  const first = Math.max(month.year - reach, START_YEAR);
  const last = Math.min(month.year + reach, LAST_YEAR);
  const years = Array.from({ length: last - first + 1 }, (_, at) => first + at);
  return (
    <Sheet centred open={open} onClose={onClose} title="Select Month & Year">
      <View style={{ flexDirection: 'row', flexShrink: 1, gap: Spacing.md, paddingHorizontal: Spacing.base }}>
        <Choices
          title="Month"
          choices={monthNames.map((name, index) => [name, index + 1] as const)}
          chosen={month.month}
          onChoose={(chosen) => onMonth({ year: month.year, month: chosen })}
        />
        <Choices
          title="Year"
          choices={years.map((year) => [yearName(year), year] as const)}
          chosen={month.year}
          onChoose={(year) => onMonth({ year, month: month.month })}
        />
      </View>
      <Button label={closeLabel} look="plain" color={Colors.primary} onPress={onClose} />
    </Sheet>
  );
}

const ROW = 44;

type ChoicesProps = {
  title: string;
  choices: (readonly [name: string, value: number])[];
  chosen: number;
  onChoose: (value: number) => void;
};

/** A list that opens at the chosen row. */
function Choices({ title, choices, chosen, onChoose }: ChoicesProps) {
  const list = useRef<ScrollViewInstance>(null);
  const above = choices.findIndex(([, value]) => value === chosen) - 2;
  return (
    <View role="radiogroup" aria-label={title} style={{ flex: 1 }}>
      <Words size="sm" strong quiet>
        {title}
      </Words>
      <ScrollView
        ref={list}
        onLayout={() => list.current?.scrollTo({ y: above * ROW, animated: false })}
        style={{ maxHeight: 6 * ROW }}
      >
        {choices.map(([name, value]) => (
          <Press
            key={value}
            role="radio"
            aria-checked={value === chosen}
            onPress={() => onChoose(value)}
            style={({ pressed }) => ({
              height: ROW,
              justifyContent: 'center',
              paddingHorizontal: Spacing.md,
              borderRadius: Radius.sm,
              backgroundColor: value === chosen ? Colors.primaryLight : undefined,
              opacity: pressed ? 0.6 : 1,
            })}
          >
            <Words bold={value === chosen} color={value === chosen ? Colors.primary : undefined}>
              {name}
            </Words>
          </Press>
        ))}
      </ScrollView>
    </View>
  );
}
