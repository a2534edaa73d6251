import RefreshCw from 'lucide-react-native/icons/refresh-cw';
import { ActivityIndicator, View } from 'react-native';
import { Button, type Icon } from './Button';
import { useColor } from './palette';
import { Colors, Spacing } from './tokens';
import { Words } from './Words';

type PlaceholderProps = {
  /** Without an icon a spinner is shown. */
  icon?: Icon;
  title?: string;
  text?: string;
  onRetry?: () => unknown;
  retry?: string;
  retryIcon?: Icon;
  color?: string;
};

/** Stands in place of rows that are still loading, or when there are none. For rows that could not be loaded there is `ErrorScreen`. */
export function Placeholder({
  icon: Picture,
  title,
  text,
  onRetry,
  retry = 'Refresh',
  retryIcon = RefreshCw,
  color: given,
}: PlaceholderProps) {
  const color = useColor(given);
  return (
    <View
      role="status"
      aria-live="polite"
      style={{ flex: 1, alignItems: 'center', justifyContent: 'center', gap: Spacing.md, padding: Spacing.xl }}
    >
      {Picture ? (
        <Picture size={44} color={Colors.textTertiary} />
      ) : (
        <ActivityIndicator aria-label="Loading" size="large" color={color} />
      )}
      {title ? (
        <Words heading size="lg" bold centred>
          {title}
        </Words>
      ) : null}
      {text ? (
        <Words quiet centred style={{ lineHeight: 20 }}>
          {text}
        </Words>
      ) : null}
      {onRetry ? <Button label={retry} icon={retryIcon} color={color} onPress={onRetry} /> : null}
    </View>
  );
}
