import { AccessibilityInfo } from 'react-native';

/** Has the screen reader say what a press has changed. */
export const announce = (text: string) => AccessibilityInfo.announceForAccessibility(text);
