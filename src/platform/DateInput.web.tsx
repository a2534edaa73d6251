import { useState } from 'react';
import { View } from 'react-native';
import type { DateInputProps } from './DateInput';

export type { DateInputProps };

const cover = {
  position: 'absolute',
  inset: 0,
  boxSizing: 'border-box',
  width: '100%',
  height: '100%',
  padding: '0 12px',
  border: '1px solid #E2E8F0',
  borderRadius: 12,
  background: '#fff',
  font: '16px sans-serif',
  cursor: 'pointer',
} as const;
const focusRing = { outlineStyle: 'solid', outlineWidth: 2, outlineOffset: 1 } as const;

/**
 * An invisible input lies over the value, and opens the browser's own calendar or clock. Not every browser has a clock, so
 * public/index.html shows the input of a time, with its own frame, while it has the focus.
 */
export function DateInput({ mode = 'date', value, onValue, label, style, children }: DateInputProps) {
  // The input's text while somebody types. On the way to the year 2025 it holds the year 0202, which `onValue` must not get.
  const [typed, setTyped] = useState({ value, text: value });
  if (typed.value !== value) setTyped({ value, text: value });
  const [focused, setFocused] = useState(false);
  return (
    <View style={focused && mode === 'date' ? { ...style, ...focusRing } : style}>
      {children}
      <input
        type={mode}
        aria-label={label}
        value={typed.text}
        min={mode === 'date' ? '1900-01-01' : undefined}
        onChange={({ target }) => {
          setTyped({ value, text: target.value });
          if (target.value && target.validity.valid) onValue(target.value);
        }}
        onFocus={() => setFocused(true)}
        onBlur={() => setFocused(false)}
        onClick={({ currentTarget }) => currentTarget.showPicker?.()}
        style={cover}
      />
    </View>
  );
}
