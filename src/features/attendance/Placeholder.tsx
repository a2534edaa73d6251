/*
 * Fills the free space with a centred picture or spinner, followed by whichever of title, text and
 * retry button the caller has given.
 */
import RefreshCw from 'lucide-react-native/icons/refresh-cw';
import { ActivityIndicator, Text, View } from 'react-native';
import { Button, type Icon } from '@/ui/Button';
import { Colors, FontSize, FontWeight, Spacing } from '@/ui/tokens';

type PlaceholderProps = {
  /** A spinner stands in place of a missing picture. */
  icon?: Icon;
  /**
   * An empty title or text is left out like a missing one, so it adds no gap.
   */
  title?: string;
  text?: string;
  /**
   * The button appears only when this is given; `retry` alone shows nothing.
   */
  onRetry?: () => unknown;
  retry?: string;
  /**
   * Tints the spinner and the button; a picture keeps its grey.
   */
  color?: string;
};

/** What stands where rows will be, or would be. */
export function Placeholder({
  icon: Picture,
  title,
  text,
  onRetry,
  retry = 'Try Again',
  color = Colors.primary,
}: PlaceholderProps) {
  return (
    <View
      role="status"
      style={{ flex: 1, alignItems: 'center', justifyContent: 'center', gap: Spacing.md, padding: Spacing.xl }}
    >
      {Picture ? <Picture size={44} color={Colors.textTertiary} /> : <ActivityIndicator size="large" color={color} />}
      {title ? (
        <Text role="heading" style={{ fontSize: FontSize.lg, fontWeight: FontWeight.bold, color: Colors.text }}>
          {title}
        </Text>
      ) : null}
      {text ? (
        <Text style={{ fontSize: FontSize.base, lineHeight: 20, textAlign: 'center', color: Colors.textSecondary }}>
          {text}
        </Text>
      ) : null}
      {onRetry ? <Button label={retry} icon={RefreshCw} color={color} onPress={onRetry} /> : null}
    </View>
  );
}
