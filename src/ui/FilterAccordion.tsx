import ChevronDown from 'lucide-react-native/icons/chevron-down';
import ChevronUp from 'lucide-react-native/icons/chevron-up';
import SlidersHorizontal from 'lucide-react-native/icons/sliders-horizontal';
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { LayoutAnimation, View } from 'react-native';
import { IconButton } from './Button';
import { Card, Line } from './Card';
import { Pill } from './Pill';
import { useColor } from './palette';
import { Select, type SelectProps } from './Select';
import { ScrollView } from './scrolling';
import { Colors, Radius, Spacing, tint } from './tokens';
import { Words } from './Words';

export type FilterField = Omit<SelectProps, 'labelled' | 'look' | 'color' | 'small' | 'style'> & {
  key: string;
  /** False lets the panel fold while the field is still empty. */
  required?: boolean;
};

type FilterAccordionProps = {
  fields: readonly FilterField[];
  title?: string;
  /** Written as "#RRGGBB". */
  accentColor?: string;
  alwaysExpanded?: boolean;
  headerExtra?: ReactNode;
  /** Without a frame of its own, for use inside a card. */
  bare?: boolean;
};

/** How many milliseconds after a choice the panel folds. By then it is known whether the choice has emptied other filters. */
const FOLD_AFTER = 150;

/** The filters of a screen. Once every required one is chosen, they fold into one line of chips and leave the room to the screen. */
export function FilterAccordion({
  fields,
  title,
  accentColor: given,
  alwaysExpanded = false,
  headerExtra,
  bare = false,
}: FilterAccordionProps) {
  const accentColor = useColor(given);
  const complete = fields.every((field) => field.required === false || field.value);
  const [open, setOpen] = useState(alwaysExpanded || !complete);
  const wasComplete = useRef(complete);
  const reopened = useRef(false);
  const check = useRef<ReturnType<typeof setTimeout>>(undefined);

  function show(on: boolean, byHand = false) {
    reopened.current = byHand;
    LayoutAnimation.configureNext(LayoutAnimation.Presets.easeInEaseOut);
    setOpen(on);
  }
  useEffect(() => {
    if (wasComplete.current === complete) return;
    wasComplete.current = complete;
    show(!complete);
  });
  useEffect(() => () => clearTimeout(check.current), []);

  /** Passes on a choice. A panel that was opened by hand, to change one filter, then folds again, unless the choice has emptied others. */
  function choose(field: Pick<FilterField, 'onSelect'>, value: string) {
    field.onSelect(value);
    if (!reopened.current) return;
    clearTimeout(check.current);
    check.current = setTimeout(() => {
      if (wasComplete.current) show(false);
      reopened.current = false;
    }, FOLD_AFTER);
  }

  if (!open && !alwaysExpanded)
    return <Summary fields={fields} title={title} color={accentColor} onPress={() => show(true, true)} />;
  const foldable = complete && !alwaysExpanded;
  const panel = (
    <>
      {title || foldable ? (
        <Line apart>
          <Words heading={Boolean(title)} size="sm" bold quiet capitals style={{ flex: 1 }}>
            {title}
          </Words>
          {foldable ? (
            <IconButton label="Collapse filters" icon={ChevronUp} size={18} onPress={() => show(false)} />
          ) : null}
        </Line>
      ) : null}
      {headerExtra}
      {fields.map(({ key, required: _, ...field }) => (
        <Select
          look="panel"
          {...field}
          key={key}
          placeholder={field.placeholder || `Select ${field.label.toLowerCase()}`}
          onSelect={(value) => choose(field, value)}
        />
      ))}
    </>
  );
  return bare ? (
    <View style={{ gap: Spacing.md }}>{panel}</View>
  ) : (
    <Card framed style={{ gap: Spacing.md }}>
      {panel}
    </Card>
  );
}

type SummaryProps = { fields: readonly FilterField[]; title?: string; color: string; onPress: () => void };

function Summary({ fields, title, color, onPress }: SummaryProps) {
  return (
    <Card
      framed
      aria-label={`${title || 'Filters'}, tap to change`}
      onPress={onPress}
      style={{ padding: Spacing.sm, borderColor: tint(color, '33') }}
    >
      <Line>
        <View style={{ padding: Spacing.sm, borderRadius: Radius.full, backgroundColor: tint(color, '18') }}>
          <SlidersHorizontal size={16} color={color} />
        </View>
        <ScrollView
          horizontal
          showsHorizontalScrollIndicator={false}
          contentContainerStyle={{ alignItems: 'center', gap: 6 }}
        >
          {fields.map(({ key, value, items }) =>
            value ? (
              <Pill
                key={key}
                text={items.find((item) => item.value === value)?.label ?? value}
                colors={[tint(color, '14'), color]}
                style={{ maxWidth: 130 }}
              />
            ) : null,
          )}
        </ScrollView>
        <ChevronDown size={18} color={Colors.textSecondary} />
      </Line>
    </Card>
  );
}
