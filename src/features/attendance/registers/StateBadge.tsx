import { Text } from 'react-native';
import { capitalised } from '@/ui/text';
import { FontSize, FontWeight, Radius, Spacing } from '@/ui/tokens';
import { getStateStyle } from './periods';

export const badge = {
  paddingHorizontal: Spacing.sm,
  paddingVertical: 2,
  borderRadius: Radius.sm,
  overflow: 'hidden',
  fontSize: FontSize.sm,
  fontWeight: FontWeight.semibold,
} as const;

/** How far a period is, in the server's word. */
export function StateBadge({ state }: { state: string | null | undefined }) {
  const { text, ground } = getStateStyle(state);
  return (
    <Text style={{ ...badge, color: text, backgroundColor: ground }}>{state ? capitalised(state) : 'pending'}</Text>
  );
}
