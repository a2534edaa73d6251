import Search from 'lucide-react-native/icons/search';
import X from 'lucide-react-native/icons/x';
import { type RefObject, useRef, useState } from 'react';
import { TextInput, type TextInputInstance, View, type ViewStyle } from 'react-native';
import { inBrowser, typesOnScreen } from '@/platform/browser';
import { IconButton } from './Button';
import { inputSize } from './Field';
import { Press } from './Press';
import { useColor } from './palette';
import { Colors, Radius, Spacing } from './tokens';

type SearchFieldProps = {
  /** What screen readers call the field, if not by its placeholder. */
  label?: string;
  placeholder: string;
  value: string;
  onChange: (text: string) => void;
  /** Called when the keyboard's search key is pressed. */
  onSubmit?: () => void;
  /** Called after the ✕ has emptied the field, for screens that otherwise search only when the search key is pressed. */
  onClear?: () => void;
  /** The colour of the frame and the icon while the field has the focus. */
  color?: string;
  field?: RefObject<TextInputInstance | null>;
  style?: ViewStyle;
};

/** Puts the focus into a search field whose window has just opened. Android opens no keyboard for it before the window is in front. */
export function beginIn(field: RefObject<TextInputInstance | null>) {
  const begin = () => field.current?.focus();
  if (inBrowser) begin();
  else setTimeout(begin, 100);
}

/** A field to search for something, with a button that empties it. */
export function SearchField({
  label,
  placeholder,
  value,
  onChange,
  onSubmit,
  onClear,
  color: given,
  field,
  style,
}: SearchFieldProps) {
  const color = useColor(given);
  const own = useRef<TextInputInstance>(null);
  const input = field ?? own;
  const [focused, setFocused] = useState(false);
  function clear() {
    onChange('');
    onClear?.();
    input.current?.focus();
  }
  return (
    <Press
      accessible={false}
      tabIndex={-1}
      onPress={() => input.current?.focus()}
      style={{ ...frame, borderColor: focused ? color : Colors.border, ...style }}
    >
      <View style={{ width: 18 }}>
        <Search size={18} color={focused ? color : Colors.textSecondary} />
      </View>
      <TextInput
        ref={input}
        aria-label={label ?? placeholder}
        placeholder={placeholder}
        placeholderTextColor={Colors.textSecondary}
        value={value}
        onChangeText={onChange}
        onFocus={() => setFocused(true)}
        onBlur={() => setFocused(false)}
        autoCorrect={false}
        autoCapitalize="none"
        returnKeyType="search"
        blurOnSubmit={typesOnScreen}
        onSubmitEditing={onSubmit}
        style={{ ...text, ...inputSize(value, placeholder) }}
      />
      {value ? <IconButton label="Clear search" icon={X} size={18} onPress={clear} /> : null}
    </Press>
  );
}

const frame = {
  minHeight: 48,
  flexDirection: 'row',
  alignItems: 'center',
  gap: Spacing.sm,
  paddingLeft: Spacing.md,
  paddingRight: Spacing.xs,
  borderWidth: 1,
  borderRadius: Radius.md,
  backgroundColor: Colors.surface,
} as const;

// The frame shows the focus already. A browser would draw a second one around the text.
const text = {
  flex: 1,
  minWidth: 0,
  minHeight: 46,
  color: Colors.text,
  outlineStyle: 'solid',
  outlineWidth: 0,
} as const;
