/*
 * Draws a labelled text input in a frame whose border and icon take the given colour while the
 * input has focus. The focus is kept here; the text itself belongs to the caller, who passes value
 * and handlers through to the TextInput.
 */
import { type ComponentRef, type ReactNode, type Ref, useState } from 'react';
import { StyleSheet, Text, TextInput, type TextInputProps, View } from 'react-native';
import type { Icon } from '@/ui/Button';
import { Colors, FontSize, FontWeight, Radius, Spacing } from '@/ui/tokens';

/**
 * The style is left out because the input's look is fixed here.
 */
type FieldProps = Omit<TextInputProps, 'style'> & {
  label: string;
  icon: Icon;
  /** Of the frame while the field is being filled. */
  color: string;
  /**
   * Reaches the TextInput along with the other props, so a caller can focus it.
   */
  ref?: Ref<ComponentRef<typeof TextInput>>;
  /** A button at the end of the line. */
  children?: ReactNode;
};

/**
 * The caller's props come after the defaults and replace them: an onFocus or onBlur passed in
 * takes the place of the one that colours the frame.
 */
export function Field({ label, icon: Picture, color, children, ...input }: FieldProps) {
  const [focused, setFocused] = useState(false);
  return (
    <View style={{ gap: Spacing.xs }}>
      <Text style={styles.label}>{label}</Text>
      <View style={[styles.frame, { borderColor: focused ? color : Colors.border }]}>
        <View style={{ width: 20 }}>
          <Picture size={20} color={focused ? color : Colors.textSecondary} />
        </View>
        <TextInput
          aria-label={label}
          placeholderTextColor="#64748B"
          onFocus={() => setFocused(true)}
          onBlur={() => setFocused(false)}
          {...input}
          style={styles.input}
        />
        {children}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  label: { fontSize: FontSize.sm, fontWeight: FontWeight.semibold, color: Colors.textSecondary },
  frame: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.sm,
    minHeight: 50,
    paddingLeft: Spacing.md,
    paddingRight: Spacing.xs,
    borderWidth: 1.5,
    borderRadius: Radius.md,
    backgroundColor: Colors.surfaceAlt,
  },
  // The frame shows the focus; a browser would draw a second one around the text.
  input: {
    flex: 1,
    minWidth: 0,
    paddingVertical: Spacing.sm,
    fontSize: FontSize.base,
    color: Colors.text,
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
});
