import AlertCircle from 'lucide-react-native/icons/circle-alert';
import RefreshCw from 'lucide-react-native/icons/refresh-cw';
import { Text, View } from 'react-native';
import { Button } from './Button';
import { Colors, FontSize, FontWeight, Radius, Shadow, Spacing } from './tokens';

/** What stands in place of a screen's content when it could not be loaded. */
export function ErrorScreen({
  onRetry,
  text = "We couldn't load this content. Please try again.",
}: {
  onRetry?: () => unknown;
  text?: string;
}) {
  return (
    <View style={{ flex: 1, justifyContent: 'center', backgroundColor: Colors.background }}>
      <FailureCard onRetry={onRetry} text={text} style={{ margin: Spacing.xl }} />
    </View>
  );
}

/** The same card inside a section of a screen. */
export function FailureCard({
  onRetry,
  text = "We couldn't load this content. Please try again.",
  title = 'Something went wrong',
  style,
}: {
  onRetry?: () => unknown;
  text?: string;
  title?: string;
  style?: { margin: number };
}) {
  return (
    <View
      role="alert"
      style={{
        ...Shadow.sm,
        alignItems: 'center',
        gap: Spacing.md,
        padding: Spacing.xl,
        borderRadius: Radius.lg,
        backgroundColor: Colors.surface,
        ...style,
      }}
    >
      <View
        style={{
          width: 72,
          height: 72,
          borderRadius: 36,
          alignItems: 'center',
          justifyContent: 'center',
          backgroundColor: Colors.errorLight,
        }}
      >
        <AlertCircle size={36} color={Colors.error} />
      </View>
      <Text style={{ fontSize: FontSize.lg, fontWeight: FontWeight.bold, color: Colors.text }}>{title}</Text>
      <Text style={{ fontSize: FontSize.base, textAlign: 'center', color: Colors.textSecondary }}>{text}</Text>
      {onRetry ? <Button label="Try Again" icon={RefreshCw} color={Colors.error} onPress={() => onRetry()} /> : null}
    </View>
  );
}
