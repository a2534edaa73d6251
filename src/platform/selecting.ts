import type { TextInputProps } from 'react-native';

/** For a field whose text is selected when somebody comes to it, so that the first key replaces it. */
export const selecting = (onFocus: TextInputProps['onFocus']): TextInputProps => ({ selectTextOnFocus: true, onFocus });
