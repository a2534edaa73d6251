import ChevronDown from 'lucide-react-native/icons/chevron-down';
import RefreshCw from 'lucide-react-native/icons/refresh-cw';
import { useContext, useState } from 'react';
import { ActivityIndicator, View, type ViewStyle } from 'react-native';
import { nameAndValue } from '@/platform/heard';
import { usePress } from './Button';
import { FailureLine } from './ErrorScreen';
import { Note, SheetPlace } from './Note';
import { OptionRow } from './OptionRow';
import { Press } from './Press';
import { SearchField } from './SearchField';
import { Sheet } from './Sheet';
import { FlatList } from './scrolling';
import { contains } from './text';
import { Colors, Radius, Spacing, Tones, tint, Vivid } from './tokens';
import { Words } from './Words';

export type DropdownOption = { label?: string | null; value: string };

type OptionSheetProps = {
  open: boolean;
  title: string;
  items: readonly DropdownOption[];
  value?: string | null;
  onSelect: (value: string) => void;
  onClose: () => void;
  /** A card in the middle of the screen without a search, for the few options of a filter. */
  small?: boolean;
  /** The colours of the chosen row: its text, and the background behind it. */
  color?: string;
  fill?: string;
};

/** A sheet with options to search and choose from. Two options may have the same text. */
export function OptionSheet({
  open,
  title,
  items,
  value,
  onSelect,
  onClose,
  small = false,
  color = Tones.emerald.icon,
  fill = Tones.emerald.bg,
}: OptionSheetProps) {
  const [search, setSearch] = useState('');
  // The list keeps the height that it has with all options, or its rows would move with each letter of a search.
  const [fullHeight, setFullHeight] = useState<number>();
  const query = search.trim();
  const matches = items.filter(({ label }) => contains(label, query));

  function close() {
    onClose();
    setSearch('');
  }
  function choose(item: DropdownOption) {
    onSelect(item.value);
    close();
  }

  return (
    <Sheet
      open={open}
      onClose={close}
      title={title}
      subtitle={small ? undefined : `${items.length} option${items.length === 1 ? '' : 's'}`}
      centred={small}
      height={small ? 0.7 : 0.82}
      backdrop={small ? undefined : 'rgba(0, 0, 0, 0.28)'}
    >
      {small ? null : (
        <SearchField
          label={`Search ${title}`.trim()}
          placeholder="Search"
          value={search}
          onChange={setSearch}
          color={Colors.primary}
          style={{ marginHorizontal: Spacing.base, marginBottom: Spacing.md }}
        />
      )}
      <FlatList
        role="group"
        aria-label={title}
        data={matches}
        keyExtractor={(_, at) => String(at)}
        showsVerticalScrollIndicator={matches.length > 7}
        initialNumToRender={24}
        onLayout={({ nativeEvent }) => query || setFullHeight(nativeEvent.layout.height)}
        style={{
          flexGrow: 0,
          flexShrink: 1,
          height: query ? fullHeight : undefined,
          marginHorizontal: Spacing.base,
          borderWidth: 1,
          borderColor: Colors.border,
          borderRadius: Radius.md,
        }}
        ItemSeparatorComponent={Divider}
        ListEmptyComponent={
          <View style={{ alignItems: 'center', gap: Spacing.xs, padding: Spacing.xl }}>
            <Words size="md" strong>
              No matches found
            </Words>
            <Words quiet>Try a different search term.</Words>
          </View>
        }
        renderItem={({ item }) => (
          <OptionRow
            title={item.label}
            chosen={item.value === value}
            color={color}
            fill={fill}
            onPress={() => choose(item)}
          />
        )}
      />
    </Sheet>
  );
}

const Divider = () => <View style={{ height: 1, backgroundColor: Colors.border }} />;

/** The sizes of the field and its texts at each place where it can stand. */
const looks = {
  form: { label: 'base', text: 'md', minHeight: 52, gap: 6, sides: Spacing.base },
  panel: { label: 'xs', text: 'base', minHeight: 44, gap: Spacing.xs, sides: Spacing.md },
  filter: { label: 'sm', text: 'base', minHeight: 44, gap: Spacing.xs, sides: Spacing.md },
} as const;

export type SelectProps = {
  /** Stands above the field and over the options, and is what screen readers call them. */
  label: string;
  /** False hides the label above the field, where the choice alone is clear enough. "capitals" writes it in small capitals. */
  labelled?: boolean | 'capitals';
  /** The value of the chosen item, empty when there is none. A new choice shows only when the caller passes it here. */
  value?: string | null;
  items: readonly DropdownOption[];
  onSelect: (value: string) => void;
  placeholder?: string;
  isLoading?: boolean;
  isDisabled?: boolean;
  /** What is wrong with the choice, or why there is nothing to choose from. */
  error?: string | null;
  /** Loads the items again after a failure. If there are none at all, the field itself shows the error, and a press on it tries again. */
  onRetry?: () => unknown;
  /** A text under the field while there is no error, such as why there is nothing to choose yet. */
  hint?: string;
  /** Where the field stands: in a form, in a `FilterAccordion`, or above a list as its filter. */
  look?: keyof typeof looks;
  color?: string;
  /** Shows the options on a card in the middle of the screen, without a search. Filters above a list do so by default. */
  small?: boolean;
  style?: ViewStyle;
};

/** A field that shows one choice, and opens the list of all options when it is pressed. */
export function Select({
  label,
  labelled = true,
  value,
  items,
  onSelect,
  isLoading = false,
  isDisabled = false,
  error,
  onRetry,
  hint,
  look = 'form',
  placeholder = look === 'filter' ? 'Select an option' : '',
  color = look === 'filter' ? Vivid.indigo : undefined,
  small = look === 'filter',
  style,
}: SelectProps) {
  const [open, setOpen] = useState(false);
  const { label: labelSize, text: textSize, minHeight, gap, sides } = looks[look];
  const isFilter = look === 'filter';
  /** Whether there is nothing to choose from, because the items could not be loaded. */
  const isLost = !!error && !!onRetry && !isLoading && (isDisabled || items.every((item) => !item.value));
  const closed = isLoading || (isDisabled && !isLost);
  const [retry] = usePress(onRetry);
  const known = items.find((item) => item.value === value)?.label;
  const choice = known || (isFilter ? '' : value) || placeholder;
  const state = isLoading ? 'Loading...' : isDisabled ? 'Not available' : choice;
  // A filter above a list is too narrow for the error. It says "Not loaded", and a note over the page tells why.
  const isBrief = useContext(SheetPlace) === undefined && isFilter;
  const text = isLost ? (isBrief ? 'Not loaded' : error) : isFilter ? choice : state;
  return (
    <View style={{ gap, ...style }}>
      {labelled ? (
        <Words
          size={labelSize}
          strong
          quiet
          capitals={look === 'panel' || labelled === 'capitals'}
          color={error ? Tones.red.icon : undefined}
        >
          {label}
        </Words>
      ) : null}
      <Press
        role="button"
        {...nameAndValue(isLost ? `Try Again: ${label}` : label, text)}
        aria-disabled={closed}
        aria-expanded={isLost ? undefined : open}
        disabled={closed}
        onPress={isLost ? retry : () => setOpen(true)}
        style={({ pressed }) => ({
          minHeight,
          flexDirection: 'row',
          alignItems: 'center',
          gap: Spacing.sm,
          paddingHorizontal: sides,
          borderWidth: 1,
          borderRadius: Radius.md,
          borderColor: error ? Colors.error : Colors.border,
          backgroundColor: closed && !isLoading ? Colors.background : error ? Colors.errorLight : Colors.surface,
          opacity: pressed ? 0.7 : 1,
        })}
      >
        <Words
          size={isLost ? 'sm' : textSize}
          role={isLost ? 'alert' : undefined}
          color={isLost ? Tones.red.icon : undefined}
          quiet={!value || isDisabled || (isFilter && value === 'All')}
          lines={isFilter && !isLost ? 1 : 2}
          style={{ flex: 1, marginVertical: Spacing.xs }}
        >
          {text}
        </Words>
        {isLoading ? (
          <ActivityIndicator aria-hidden size="small" color={Colors.textSecondary} />
        ) : isLost ? (
          <RefreshCw size={18} color={Colors.primary} />
        ) : (
          <ChevronDown size={18} color={closed ? Colors.textDisabled : (color ?? Colors.textSecondary)} />
        )}
      </Press>
      {isLost ? (
        isBrief && <Note text={error} onRetry={onRetry} />
      ) : error ? (
        <FailureLine text={error} onRetry={onRetry} of={label} />
      ) : hint ? (
        <Words size="sm" quiet>
          {hint}
        </Words>
      ) : null}
      <OptionSheet
        open={open}
        title={label}
        items={items}
        value={value}
        onSelect={onSelect}
        onClose={() => setOpen(false)}
        small={small}
        color={color}
        fill={color && tint(color, '1F')}
      />
    </View>
  );
}

/** A `Select` for options that are plain texts. If `items` are given, they replace the options, even when there are none. */
export const DropdownSelector = ({
  options = [],
  items = options.map((text) => ({ label: text, value: text })),
  compact,
  ...field
}: Omit<SelectProps, 'items' | 'look'> & {
  options?: readonly string[];
  items?: readonly DropdownOption[];
  compact?: boolean;
}) => <Select {...field} items={items} look={compact ? 'panel' : 'form'} />;

/** A `Select` for the filters above a list of people. Its props have other names. */
export const CustomDropdown = ({
  selectedValue: value,
  options: items,
  onValueChange: onSelect,
  enabled = true,
  fullWidth,
  ...field
}: Pick<SelectProps, 'label' | 'placeholder'> & {
  selectedValue: string;
  options: readonly DropdownOption[];
  onValueChange: (value: string) => void;
  enabled?: boolean;
  fullWidth?: boolean;
}) => (
  <Select
    {...field}
    {...{ value, items, onSelect }}
    look="filter"
    isDisabled={!enabled}
    style={fullWidth ? undefined : { flex: 1 }}
  />
);
