import { useState } from 'react';
import { View } from 'react-native';
import { chosenButton } from '@/platform/heard';
import { Button } from '@/ui/Button';
import { Line } from '@/ui/Card';
import { Press } from '@/ui/Press';
import { Sheet } from '@/ui/Sheet';
import { ScrollView } from '@/ui/scrolling';
import { Colors, Spacing, Vivid } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { bsMonthLength, fromBs, toBs } from './bs';
import { BsMonthGrid, Weekdays } from './MonthGrid';
import { MonthBar } from './MonthPicker';
import { AD_MONTHS, type BsMonth, bsMonthOf, sameDay, useSchoolNow, withinTable } from './months';

const MONTHS = ['बैशाख', 'जेष्ठ', 'आषाढ', 'श्रावण', 'भाद्र', 'आश्विन', 'कार्तिक', 'मंसिर', 'पौष', 'माघ', 'फाल्गुन', 'चैत्र'];
const WEEKDAYS = ['आ', 'सो', 'मं', 'बु', 'बि', 'शु', 'श'];
const ACCENT = Vivid.blue;
const PALE_ACCENT = '#E5F4FF';
const ROW = 44;

type NepaliDatePickerProps = {
  visible: boolean;
  /** Called after a choice and when the person closes the picker. It stays open until `visible` is false. */
  onClose: () => void;
  onSelectDate: (date: Date) => void;
  /** Removes the chosen day. Without it there is no "Clear". */
  onClear?: () => void;
  /** The day that is shown and selected when the picker opens, and also when it changes. */
  initialDate?: Date;
  title?: string;
};

/** Chooses one day by the Bikram Sambat calendar. */
export function NepaliDatePicker({
  visible,
  onClose,
  onSelectDate,
  onClear,
  initialDate,
  title = 'Select Date',
}: NepaliDatePickerProps) {
  const start = Number.isNaN(initialDate?.getTime()) ? undefined : initialDate;
  const startDay = start?.toDateString();
  const [given, setGiven] = useState<{ visible: boolean; startDay?: string }>({ visible: false });
  const [view, setView] = useState<Date>();
  const [selected, setSelected] = useState<Date>();

  // A caller may pass a new `Date` for the same day each time it is drawn. That must not undo a tap.
  if (given.visible !== visible || given.startDay !== startDay) {
    setGiven({ visible, startDay });
    if (given.startDay !== startDay || (start && visible)) {
      setView(start);
      setSelected(start);
    }
  }

  function confirm() {
    if (!selected) return;
    onSelectDate(selected);
    onClose();
  }
  function clear() {
    onClear?.();
    onClose();
  }
  return (
    <Sheet open={visible} onClose={onClose} title={title}>
      <ScrollView style={{ flexGrow: 0 }} contentContainerStyle={{ paddingHorizontal: Spacing.md }}>
        <Month view={view} onView={setView} selected={selected} onSelect={setSelected} />
      </ScrollView>
      <Line style={{ margin: Spacing.base, marginBottom: 0 }}>
        {onClear ? <Button label="Clear" look="outlined" color={ACCENT} onPress={clear} style={{ flex: 1 }} /> : null}
        <Button label="Confirm" color={ACCENT} disabled={!selected} onPress={confirm} style={{ flex: 1 }} />
      </Line>
    </Sheet>
  );
}

type MonthProps = {
  /** The day whose month is shown; undefined means today. */
  view: Date | undefined;
  onView: (day: Date) => void;
  selected: Date | undefined;
  onSelect: (day: Date | undefined) => void;
};

/** The day with the same number in another month, or undefined if that month is shorter. */
function inMonth({ year, month }: BsMonth, date: Date) {
  const { day } = toBs(withinTable(date));
  return day > bsMonthLength(year, month) ? undefined : fromBs(year, month, day);
}

function Month({ view, onView, selected, onSelect }: MonthProps) {
  const today = useSchoolNow();
  const shown = withinTable(view ?? today);
  const month = bsMonthOf(shown);
  const name = `${MONTHS[month.month - 1]} ${month.year}`;
  const show = (to: BsMonth) => onView(fromBs(to.year, to.month, 1));
  return (
    <>
      <MonthBar
        month={month}
        onMonth={show}
        // If a day was tapped before its year was chosen, the same day of that year is selected.
        onJump={(to) => {
          show(to);
          if (selected) onSelect(inMonth(to, selected));
        }}
        monthNames={MONTHS}
        // The years reach back far enough for a date of birth.
        reach={100}
        below={`${AD_MONTHS[shown.getMonth()]} ${shown.getFullYear()}`}
      />
      <Weekdays names={WEEKDAYS} />
      {/* Room for six weeks in every month, so that the arrows stay under the finger. */}
      <View style={{ minHeight: 6 * ROW }}>
        <BsMonthGrid
          month={month}
          renderDay={(day, date) => {
            const chosen = sameDay(date, selected);
            const now = !chosen && sameDay(date, today);
            return (
              <Press
                role="button"
                aria-label={`${day} ${name}`}
                {...chosenButton(chosen)}
                onPress={() => onSelect(date)}
                style={{ minHeight: ROW, alignItems: 'center', justifyContent: 'center' }}
              >
                <View
                  style={{
                    width: 40,
                    height: 40,
                    borderRadius: 20,
                    alignItems: 'center',
                    justifyContent: 'center',
                    backgroundColor: chosen ? ACCENT : now ? PALE_ACCENT : undefined,
                  }}
                >
                  <Words
                    size="md"
                    bold={chosen || now}
                    color={chosen ? Colors.textOnPrimary : now ? ACCENT : undefined}
                  >
                    {day}
                  </Words>
                </View>
              </Press>
            );
          }}
        />
      </View>
    </>
  );
}
