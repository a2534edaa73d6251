import ChevronDown from 'lucide-react-native/icons/chevron-down';
import ChevronUp from 'lucide-react-native/icons/chevron-up';
import SlidersHorizontal from 'lucide-react-native/icons/sliders-horizontal';
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { LayoutAnimation, Pressable, ScrollView, View } from 'react-native';
import { IconButton } from './Button';
import { Pill } from './Pill';
import { type DropdownOption, DropdownSelector } from './Select';
import { Colors, inkOf, Radius, Spacing, tint } from './tokens';
import { Words } from './Words';

export type FilterField = {
  key: string;
  label: string;
  value?: string | null;
  items: readonly DropdownOption[];
  onSelect: (value: string) => void;
  placeholder?: string;
  isLoading?: boolean;
  isDisabled?: boolean;
  error?: string | null;
  /** For choices that could not be loaded. */
  onRetry?: () => unknown;
  hint?: string;
  /** Only `false` lets the panel fold while the field is empty. */
  required?: boolean;
};

type FilterAccordionProps = {
  fields: readonly FilterField[];
  title?: string;
  /** "#RRGGBB". */
  accentColor?: string;
  alwaysExpanded?: boolean;
  headerExtra?: ReactNode;
  /** Without a frame of its own, for use inside a card. */
  bare?: boolean;
};

const RECHECK = 150;

/** The filters of a screen. Once every required one is chosen they fold into a line of chips, and the screen has its place back. */
export function FilterAccordion({
  fields,
  title,
  accentColor = Colors.primary,
  alwaysExpanded = false,
  headerExtra,
  bare = false,
}: FilterAccordionProps) {
  const complete = fields.every((field) => field.required === false || field.value);
  const [open, setOpen] = useState(alwaysExpanded || !complete);
  const seen = useRef(complete);
  const reopened = useRef(false);
  const check = useRef<ReturnType<typeof setTimeout>>(undefined);

  function show(on: boolean, byHand = false) {
    reopened.current = byHand;
    LayoutAnimation.configureNext(LayoutAnimation.Presets.easeInEaseOut);
    setOpen(on);
  }
  useEffect(() => {
    if (seen.current === complete) return;
    seen.current = complete;
    show(!complete);
  });
  useEffect(() => () => clearTimeout(check.current), []);

  /** Whoever opened the panel again to change one filter is done with the next choice, unless that emptied others. */
  function choose(field: FilterField, value: string) {
    field.onSelect(value);
    if (!reopened.current) return;
    clearTimeout(check.current);
    check.current = setTimeout(() => {
      if (seen.current) show(false);
      reopened.current = false;
    }, RECHECK);
  }

  if (!open && !alwaysExpanded)
    return <Summary fields={fields} title={title} color={accentColor} onPress={() => show(true, true)} />;
  const foldable = complete && !alwaysExpanded;
  return (
    <View
      style={
        bare
          ? { gap: Spacing.md }
          : {
              gap: Spacing.md,
              padding: Spacing.base,
              borderWidth: 1,
              borderColor: Colors.border,
              borderRadius: Radius.lg,
              backgroundColor: Colors.surface,
            }
      }
    >
      {title || foldable ? (
        <View style={{ flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: Spacing.sm }}>
          <Words heading={Boolean(title)} size="sm" bold quiet capitals style={{ flex: 1 }}>
            {title}
          </Words>
          {foldable ? (
            <IconButton label="Collapse filters" icon={ChevronUp} size={18} onPress={() => show(false)} />
          ) : null}
        </View>
      ) : null}
      {headerExtra}
      {fields.map((field) => (
        <DropdownSelector
          key={field.key}
          compact
          label={field.label}
          value={field.value}
          items={field.items}
          placeholder={field.placeholder || `Select ${field.label.toLowerCase()}`}
          isLoading={field.isLoading}
          isDisabled={field.isDisabled}
          error={field.error}
          onRetry={field.onRetry}
          hint={field.hint}
          onSelect={(value) => choose(field, value)}
        />
      ))}
    </View>
  );
}

type SummaryProps = { fields: readonly FilterField[]; title?: string; color: string; onPress: () => void };

function Summary({ fields, title, color, onPress }: SummaryProps) {
  return (
    <Pressable
      role="button"
      aria-label={`${title || 'Filters'}, tap to change`}
      onPress={onPress}
      style={({ pressed }) => ({
        minHeight: 52,
        flexDirection: 'row',
        alignItems: 'center',
        gap: Spacing.sm,
        padding: Spacing.sm,
        borderWidth: 1,
        borderColor: tint(color, '33'),
        borderRadius: Radius.lg,
        backgroundColor: Colors.surface,
        opacity: pressed ? 0.7 : 1,
      })}
    >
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
              colors={[tint(color, '14'), inkOf(color)]}
              style={{ maxWidth: 130 }}
            />
          ) : null,
        )}
      </ScrollView>
      <ChevronDown size={18} color={Colors.textSecondary} />
    </Pressable>
  );
}
