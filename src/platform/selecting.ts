import type { TextInputProps } from 'react-native';

/** Props for a field whose text is selected when it gets the focus, so that the first key replaces it. */
export const selecting = (onFocus: TextInputProps['onFocus']): TextInputProps => ({ selectTextOnFocus: true, onFocus });
