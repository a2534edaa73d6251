import Check from 'lucide-react-native/icons/check';
import ChevronDown from 'lucide-react-native/icons/chevron-down';
import { useState } from 'react';
import { ActivityIndicator, FlatList, Pressable, Text, View } from 'react-native';
import { SearchField } from './SearchField';
import { Sheet } from './Sheet';
import { Colors, FontSize, FontWeight, Radius, Spacing, tint } from './tokens';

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
  color = '#059669',
  fill = '#D1FAE5',
}: OptionSheetProps) {
  const [search, setSearch] = useState('');
  const query = search.trim().toLowerCase();
  const matches = items.filter((item) => (item.label ?? '').toLowerCase().includes(query));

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
            <Text style={{ fontSize: FontSize.md, fontWeight: FontWeight.semibold, color: Colors.text }}>
              No matches found
            </Text>
            <Text style={{ fontSize: FontSize.base, color: Colors.textSecondary }}>Try a different search term.</Text>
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
      <Text
        numberOfLines={2}
        style={{
          flex: 1,
          fontSize: FontSize.md,
          fontWeight: chosen ? FontWeight.semibold : FontWeight.regular,
          color: chosen ? color : Colors.text,
        }}
      >
        {item.label}
      </Text>
      {chosen ? <Check size={18} color={color} /> : null}
    </Pressable>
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
  compact = false,
}: DropdownSelectorProps) {
  const [open, setOpen] = useState(false);
  const closed = isLoading || isDisabled;
  const chosen = items.find((item) => item.value === value)?.label || value || placeholder;
  const text = isLoading ? 'Loading...' : isDisabled ? 'Not available' : chosen;

  return (
    <View style={{ gap: compact ? Spacing.xs : 6 }}>
      {label ? (
        <Text
          style={{
            fontSize: compact ? FontSize.xs : FontSize.base,
            fontWeight: FontWeight.semibold,
            textTransform: compact ? 'uppercase' : 'none',
            color: error ? '#DC2626' : Colors.textSecondary,
          }}
        >
          {label}
        </Text>
      ) : null}
      <Pressable
        role="button"
        aria-label={label || placeholder || 'Choose'}
        aria-valuetext={text}
        aria-disabled={closed}
        aria-expanded={open}
        disabled={closed}
        onPress={() => setOpen(true)}
        style={({ pressed }) => ({
          minHeight: compact ? 44 : 52,
          flexDirection: 'row',
          alignItems: 'center',
          gap: Spacing.sm,
          paddingHorizontal: compact ? Spacing.md : Spacing.base,
          borderWidth: 1,
          borderRadius: Radius.md,
          borderColor: error ? Colors.error : Colors.border,
          backgroundColor: isDisabled ? Colors.background : error ? Colors.errorLight : Colors.surface,
          opacity: pressed ? 0.7 : 1,
        })}
      >
        <Text
          numberOfLines={1}
          style={{
            flex: 1,
            fontSize: compact ? FontSize.base : FontSize.md,
            color: !value || isDisabled ? Colors.textSecondary : Colors.text,
          }}
        >
          {text}
        </Text>
        {isLoading ? (
          <ActivityIndicator size="small" color={Colors.textSecondary} />
        ) : (
          <ChevronDown size={18} color={isDisabled ? Colors.textDisabled : Colors.textSecondary} />
        )}
      </Pressable>
      {error ? <Text style={{ fontSize: FontSize.sm, color: '#DC2626' }}>{error}</Text> : null}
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
  color?: string;
  /** A row of its own instead of a share of one. */
  fullWidth?: boolean;
};

/** The filter over a list of people. It shows its choice also while nothing else can be chosen. */
export function CustomDropdown({
  label,
  selectedValue,
  options,
  onValueChange,
  placeholder = 'Select an option',
  enabled = true,
  color = '#6366F1',
  fullWidth = false,
}: CustomDropdownProps) {
  const [open, setOpen] = useState(false);
  const text = options.find((option) => option.value === selectedValue)?.label || placeholder;
  const everything = !selectedValue || selectedValue === 'All';
  return (
    <View style={fullWidth ? { width: '100%', gap: Spacing.xs } : { flex: 1, gap: Spacing.xs }}>
      <Text style={{ fontSize: FontSize.sm, fontWeight: FontWeight.semibold, color: Colors.textSecondary }}>
        {label}
      </Text>
      <Pressable
        role="button"
        aria-label={label}
        aria-valuetext={text}
        aria-disabled={!enabled}
        aria-expanded={open}
        disabled={!enabled}
        onPress={() => setOpen(true)}
        style={({ pressed }) => ({
          minHeight: 44,
          flexDirection: 'row',
          alignItems: 'center',
          gap: Spacing.xs,
          paddingHorizontal: Spacing.sm,
          borderWidth: 1,
          borderColor: Colors.border,
          borderRadius: Radius.md,
          backgroundColor: enabled ? Colors.surface : Colors.background,
          opacity: pressed ? 0.7 : 1,
        })}
      >
        <Text
          numberOfLines={1}
          style={{
            flex: 1,
            fontSize: FontSize.base,
            color: everything || !enabled ? Colors.textSecondary : Colors.text,
          }}
        >
          {text}
        </Text>
        <ChevronDown size={18} color={enabled ? color : '#9CA3AF'} />
      </Pressable>
      <OptionSheet
        small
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
