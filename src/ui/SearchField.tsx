import Search from 'lucide-react-native/icons/search';
import X from 'lucide-react-native/icons/x';
import { type RefObject, useRef, useState } from 'react';
import { TextInput, type TextInputInstance, View, type ViewStyle } from 'react-native';
import { inBrowser, typesOnScreen } from '@/platform/kind';
import { IconButton } from './Button';
import { inputSize } from './Field';
import { Press } from './Press';
import { useColor } from './palette';
import { Colors, Radius, Spacing } from './tokens';

type SearchFieldProps = {
  /** For screen readers; the placeholder without it. */
  label?: string;
  placeholder: string;
  value: string;
  onChange: (text: string) => void;
  /** The keyboard's search key. */
  onSubmit?: () => void;
  /** After the button has emptied the field, for those who look only when the search key is pressed. */
  onClear?: () => void;
  /** Of the frame and the glass while the field is being filled. */
  color?: string;
  field?: RefObject<TextInputInstance | null>;
  style?: ViewStyle;
};

/** Begins with the search when its window is shown. Android brings no keyboard until that window is in front, which it tells nobody. */
export function beginIn(field: RefObject<TextInputInstance | null>) {
  const begin = () => field.current?.focus();
  if (inBrowser) begin();
  else setTimeout(begin, 100);
}

/** One line to look for something, with a button that empties it. */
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
        style={{ ...text, fontSize: inputSize(value, placeholder) }}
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

// The frame shows the focus; a browser would draw a second one.
const text = {
  flex: 1,
  minWidth: 0,
  minHeight: 46,
  color: Colors.text,
  outlineStyle: 'solid',
  outlineWidth: 0,
} as const;
