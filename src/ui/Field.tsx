import { type ComponentRef, type ReactNode, useId, useImperativeHandle, useRef, useState } from 'react';
import { TextInput, type TextInputProps, type TextStyle, View, type ViewStyle } from 'react-native';
import { inBrowser, typesOnScreen } from '@/platform/browser';
import { selecting } from '@/platform/selecting';
import type { Icon } from './Button';
import { Press } from './Press';
import { useColor, usePalette } from './palette';
import { Colors, FontSize, Radius, Spacing, Tones } from './tokens';
import { Words } from './Words';

type FieldProps = Omit<TextInputProps, 'style' | 'ref'> & {
  /** Stands above the field, and is what screen readers call it. */
  label: string;
  /** False hides the label above the field, where the placeholder says the same. */
  labelled?: boolean;
  icon?: Icon;
  /** The colour of the frame and the icon while the field has the focus. */
  color?: string;
  /** What is wrong with the entry. */
  error?: string | null;
  ref?: React.Ref<ComponentRef<typeof TextInput>>;
  /** Changes the style of the frame, where a design asks for another one. */
  frame?: ViewStyle;
  /** A button at the end of the line. */
  children?: ReactNode;
};

/**
 * The size of the text in a field. A long placeholder is smaller than typed text, so that it fits the width of a small phone. In browsers
 * public/index.html gives only the placeholder this size, since iPhones zoom in on a field whose own text is small.
 */
export function inputSize(value = '', placeholder = ''): TextStyle {
  const { length } = value ? '' : placeholder;
  const size = FontSize[length > 44 ? 'xs' : length > 30 ? 'sm' : 'md'];
  return inBrowser ? { fontSize: FontSize.md, ...{ '--placeholder-size': `${size}px` } } : { fontSize: size };
}

/** A text field. A touch anywhere on its frame puts the focus into it. */
export function Field({
  label,
  labelled = true,
  icon: Picture,
  color: given,
  error,
  ref,
  frame,
  children,
  multiline,
  selectTextOnFocus,
  ...input
}: FieldProps) {
  const palette = usePalette();
  const color = useColor(given);
  const own = useRef<ComponentRef<typeof TextInput>>(null);
  useImperativeHandle(ref, () => own.current as ComponentRef<typeof TextInput>);
  const why = useId();
  const [focused, setFocused] = useState(false);
  const onFocus: TextInputProps['onFocus'] = (event) => {
    setFocused(true);
    input.onFocus?.(event);
  };
  const edge = error ? Colors.error : focused ? color : palette.border;
  return (
    <View style={{ gap: Spacing.xs }}>
      {labelled ? (
        <Words size="sm" strong quiet>
          {label}
        </Words>
      ) : null}
      <Press
        accessible={false}
        tabIndex={-1}
        onPress={() => own.current?.focus()}
        style={{
          minHeight: multiline ? 88 : 48,
          flexDirection: 'row',
          alignItems: multiline ? 'flex-start' : 'center',
          gap: Spacing.sm,
          paddingHorizontal: Spacing.md,
          borderWidth: 1,
          borderColor: edge,
          borderRadius: Radius.md,
          backgroundColor: palette.surface,
          ...frame,
        }}
      >
        {Picture ? <Picture size={20} color={focused ? color : palette.secondaryText} /> : null}
        <TextInput
          ref={own}
          aria-label={label}
          aria-invalid={!!error}
          aria-describedby={error ? why : undefined}
          multiline={multiline}
          placeholderTextColor={palette.muted}
          blurOnSubmit={!multiline && typesOnScreen}
          {...input}
          {...(selectTextOnFocus ? selecting(onFocus) : { onFocus })}
          onBlur={(event) => {
            setFocused(false);
            input.onBlur?.(event);
          }}
          style={{
            flex: 1,
            minWidth: 0,
            minHeight: multiline ? 86 : 46,
            paddingVertical: Spacing.sm,
            textAlignVertical: multiline ? 'top' : 'center',
            ...(multiline ? { fontSize: FontSize.md } : inputSize(input.value, input.placeholder)),
            color: palette.text,
            // The frame shows the focus already. A browser would draw a second one around the text.
            outlineStyle: 'solid',
            outlineWidth: 0,
          }}
        />
        {children}
      </Press>
      {error ? (
        <Words id={why} size="sm" aria-live="polite" color={Tones.red.icon}>
          {error}
        </Words>
      ) : null}
    </View>
  );
}
