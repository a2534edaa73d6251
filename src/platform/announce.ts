import { AccessibilityInfo } from 'react-native';

/** Makes the screen reader say a text, such as what a press has changed. */
export const announce = (text: string) => AccessibilityInfo.announceForAccessibility(text);
