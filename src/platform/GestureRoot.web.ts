// Browsers bring their own gestures; the phones' package would double the start.
export { View as GestureRoot } from 'react-native';
