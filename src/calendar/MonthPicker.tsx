import { useRef } from 'react';
import { Pressable, ScrollView, type ScrollViewInstance, View } from 'react-native';
import { Button } from '@/ui/Button';
import { Sheet } from '@/ui/Sheet';
import { Colors, Radius, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { LAST_YEAR, START_YEAR } from './bs';
import type { BsMonth } from './months';

type MonthPickerProps = {
  open: boolean;
  onClose: () => void;
  month: BsMonth;
  onMonth: (month: BsMonth) => void;
  monthNames: readonly string[];
  yearName?: (year: number) => string;
  /** On the button that changes nothing. */
  closeLabel?: string;
};

/** Jumps to another month of the shown year, or to the same month of a year around it. */
export function MonthPicker({
  open,
  onClose,
  month,
  onMonth,
  monthNames,
  yearName = String,
  closeLabel = 'Close',
}: MonthPickerProps) {
  const years = [-2, -1, 0, 1, 2]
    .map((by) => month.year + by)
    .filter((year) => year >= START_YEAR && year <= LAST_YEAR);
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
      <Button label={closeLabel} look="plain" onPress={onClose} />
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
          <Pressable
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
          </Pressable>
        ))}
      </ScrollView>
    </View>
  );
}
