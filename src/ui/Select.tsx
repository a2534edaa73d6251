import Check from 'lucide-react-native/icons/check';
import ChevronDown from 'lucide-react-native/icons/chevron-down';
import { useState } from 'react';
import { ActivityIndicator, FlatList, Pressable, View } from 'react-native';
import { FailureLine } from './ErrorScreen';
import { SearchField } from './SearchField';
import { Sheet } from './Sheet';
import { Colors, type FontSize, inkOf, Radius, Spacing, Tones, tint } from './tokens';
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
  /** Of the chosen row, and behind it. */
  color?: string;
  fill?: string;
};

/** Options to search and choose from. Equal texts stay rows of their own. */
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
  const query = search.trim().toLowerCase();
  const matches = items.filter((item) => (item.label ?? '').toLowerCase().includes(query));
  // The row that takes a choice back is none itself.
  const count = items.filter((item) => item.value).length;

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
      subtitle={small ? undefined : `${count} option${count === 1 ? '' : 's'}`}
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
          style={{ marginHorizontal: Spacing.base, marginBottom: Spacing.md }}
        />
      )}
      <FlatList
        data={matches}
        keyExtractor={(_, at) => String(at)}
        keyboardShouldPersistTaps="handled"
        showsVerticalScrollIndicator={matches.length > 7}
        initialNumToRender={24}
        style={{
          flexGrow: 0,
          flexShrink: 1,
          marginHorizontal: Spacing.base,
          borderWidth: 1,
          borderColor: Colors.border,
          borderRadius: Radius.md,
        }}
        ItemSeparatorComponent={Line}
        ListEmptyComponent={
          <View style={{ alignItems: 'center', gap: Spacing.xs, padding: Spacing.xl }}>
            <Words size="md" strong>
              No matches found
            </Words>
            <Words quiet>Try a different search term.</Words>
          </View>
        }
        renderItem={({ item }) => (
          <Option item={item} chosen={item.value === value} color={color} fill={fill} onPress={() => choose(item)} />
        )}
      />
    </Sheet>
  );
}

const Line = () => <View style={{ height: 1, backgroundColor: Colors.border }} />;

type OptionProps = { item: DropdownOption; chosen: boolean; color: string; fill: string; onPress: () => void };

function Option({ item, chosen, color, fill, onPress }: OptionProps) {
  return (
    <Pressable
      role="radio"
      aria-label={item.label ?? ''}
      aria-checked={chosen}
      onPress={onPress}
      style={({ pressed }) => ({
        minHeight: 48,
        flexDirection: 'row',
        alignItems: 'center',
        gap: Spacing.sm,
        paddingHorizontal: Spacing.base,
        paddingVertical: Spacing.sm,
        backgroundColor: chosen ? fill : pressed ? Colors.surfaceAlt : Colors.surface,
      })}
    >
      <Words size="md" lines={2} strong={chosen} color={chosen ? inkOf(color) : undefined} style={{ flex: 1 }}>
        {item.label}
      </Words>
      {chosen ? <Check size={18} color={color} /> : null}
    </Pressable>
  );
}

type SelectFieldProps = {
  label: string;
  /** What screen readers call it, where there is no label to be seen. */
  name?: string;
  /** The choice, or what stands there without one. */
  text: string;
  /** Whether that is less than a choice. */
  faint: boolean;
  open: boolean;
  onOpen: () => void;
  closed: boolean;
  isLoading: boolean;
  /** Under the field: what is wrong with the choice, or why there is nothing to choose from. */
  error?: string | null;
  onRetry?: () => unknown;
  hint?: string;
  look: {
    label: keyof typeof FontSize;
    text: keyof typeof FontSize;
    height: number;
    capitals?: boolean;
    color?: string;
  };
};

/** What shows a choice and opens the list of others. */
function SelectField({
  label,
  name = label,
  text,
  faint,
  open,
  onOpen,
  closed,
  isLoading,
  error,
  onRetry,
  hint,
  look,
}: SelectFieldProps) {
  return (
    <>
      {label ? (
        <Words size={look.label} strong quiet capitals={look.capitals} color={error ? Tones.red.icon : undefined}>
          {label}
        </Words>
      ) : null}
      <Pressable
        role="button"
        aria-label={name}
        aria-valuetext={text}
        aria-disabled={closed}
        aria-expanded={open}
        disabled={closed}
        onPress={onOpen}
        style={({ pressed }) => ({
          minHeight: look.height,
          flexDirection: 'row',
          alignItems: 'center',
          gap: Spacing.sm,
          paddingHorizontal: look.height > 44 ? Spacing.base : Spacing.md,
          borderWidth: 1,
          borderRadius: Radius.md,
          borderColor: error ? Colors.error : Colors.border,
          backgroundColor: closed && !isLoading ? Colors.background : error ? Colors.errorLight : Colors.surface,
          opacity: pressed ? 0.7 : 1,
        })}
      >
        <Words size={look.text} quiet={faint} lines={1} style={{ flex: 1 }}>
          {text}
        </Words>
        {isLoading ? (
          <ActivityIndicator aria-hidden size="small" color={Colors.textSecondary} />
        ) : (
          <ChevronDown size={18} color={closed ? Colors.textDisabled : (look.color ?? Colors.textSecondary)} />
        )}
      </Pressable>
      {error ? (
        <FailureLine text={error} onRetry={onRetry} of={name} />
      ) : hint ? (
        <Words size="sm" quiet>
          {hint}
        </Words>
      ) : null}
    </>
  );
}

type DropdownSelectorProps = {
  label?: string;
  /** Nothing is chosen while it is empty. The choice shows once it comes back as the value. */
  value?: string | null;
  /** Texts that are their own values; `items` win over them, also when there are none. */
  options?: readonly string[];
  items?: readonly DropdownOption[];
  onSelect: (value: string) => void;
  placeholder?: string;
  isLoading?: boolean;
  isDisabled?: boolean;
  error?: string | null;
  /** For choices that could not be loaded. */
  onRetry?: () => unknown;
  /** Under the field, while nothing is wrong: what it waits for. */
  hint?: string;
  /** The smaller field of the filters. */
  compact?: boolean;
};

/** One choice out of a list, which rises from below when the field is pressed. */
export function DropdownSelector({
  label = '',
  value,
  options = [],
  items = options.map((text) => ({ label: text, value: text })),
  onSelect,
  placeholder = '',
  isLoading = false,
  isDisabled = false,
  error,
  onRetry,
  hint,
  compact = false,
}: DropdownSelectorProps) {
  const [open, setOpen] = useState(false);
  const chosen = items.find((item) => item.value === value)?.label || value || placeholder;
  return (
    <View style={{ gap: compact ? Spacing.xs : 6 }}>
      <SelectField
        label={label}
        name={label || placeholder || 'Choose'}
        text={isLoading ? 'Loading...' : isDisabled ? 'Not available' : chosen}
        faint={!value || isDisabled}
        open={open}
        onOpen={() => setOpen(true)}
        closed={isLoading || isDisabled}
        isLoading={isLoading}
        error={error}
        onRetry={onRetry}
        hint={hint}
        look={
          compact
            ? { label: 'xs', text: 'base', height: 44, capitals: true }
            : { label: 'base', text: 'md', height: 52 }
        }
      />
      <OptionSheet
        open={open}
        title={label}
        items={items}
        value={value}
        onSelect={onSelect}
        onClose={() => setOpen(false)}
      />
    </View>
  );
}

type CustomDropdownProps = {
  label: string;
  selectedValue: string;
  options: readonly DropdownOption[];
  onValueChange: (value: string) => void;
  placeholder?: string;
  enabled?: boolean;
  isLoading?: boolean;
  error?: string | null;
  onRetry?: () => unknown;
  color?: string;
  /** A row of its own instead of a share of one. */
  fullWidth?: boolean;
  /** With a search, for many options; a card in the middle of the screen without it. */
  rises?: boolean;
};

/** The filter over a list of people. It shows its choice also while nothing else can be chosen. */
export function CustomDropdown({
  label,
  selectedValue,
  options,
  onValueChange,
  placeholder = 'Select an option',
  enabled = true,
  isLoading = false,
  error,
  onRetry,
  color = '#6366F1',
  fullWidth = false,
  rises = false,
}: CustomDropdownProps) {
  const [open, setOpen] = useState(false);
  const text = options.find((option) => option.value === selectedValue)?.label || placeholder;
  const everything = !selectedValue || selectedValue === 'All';
  return (
    <View style={fullWidth ? { width: '100%', gap: Spacing.xs } : { flex: 1, gap: Spacing.xs }}>
      <SelectField
        label={label}
        text={text}
        faint={everything || !enabled}
        open={open}
        onOpen={() => setOpen(true)}
        closed={!enabled || isLoading}
        isLoading={isLoading}
        error={error}
        onRetry={onRetry}
        look={{ label: 'sm', text: 'base', height: 44, color }}
      />
      <OptionSheet
        small={!rises}
        open={open}
        title={label}
        items={options}
        value={selectedValue}
        color={color}
        fill={tint(color, '1F')}
        onSelect={onValueChange}
        onClose={() => setOpen(false)}
      />
    </View>
  );
}
