import AlertCircle from 'lucide-react-native/icons/circle-alert';
import RefreshCw from 'lucide-react-native/icons/refresh-cw';
import type { ReactNode } from 'react';
import { View, type ViewStyle } from 'react-native';
import { Button, usePress } from './Button';
import { Card, Line } from './Card';
import { IconWords } from './IconWords';
import { Press } from './Press';
import { Colors, Spacing, Tones } from './tokens';
import { Words } from './Words';

/** A screen's own words for a failure. The usual ones are shown for those that are missing. */
export type Failure = {
  title?: string;
  text?: string;
  /** The label of the button that tries again. */
  retry?: string;
  /** Stands below that button, such as another button that leaves the screen. */
  children?: ReactNode;
};

type FailureProps = Failure & { onRetry?: () => unknown };

/** Fills a screen whose content could not be loaded. */
export const ErrorScreen = (failure: FailureProps) => (
  <View style={{ flex: 1, justifyContent: 'center', backgroundColor: Colors.background }}>
    <FailureCard {...failure} style={{ margin: Spacing.xl }} />
  </View>
);

/** Tells in a section of a screen that its content could not be loaded. */
export const FailureCard = ({
  onRetry,
  title = 'Something went wrong',
  text = "We couldn't load this content. Please try again.",
  retry = 'Try Again',
  style,
  children,
}: FailureProps & { style?: ViewStyle }) => (
  <Card
    role="alert"
    aria-live="polite"
    style={{ alignItems: 'center', gap: Spacing.md, padding: Spacing.xl, ...style }}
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
    <Words size="lg" bold centred>
      {title}
    </Words>
    <Words quiet centred>
      {text}
    </Words>
    {onRetry ? <Button label={retry} icon={RefreshCw} color={ALARM} onPress={() => onRetry()} /> : null}
    {children}
  </Card>
);

/** Tells of a failure in one line, where there is no room for a card: under a field, at the foot of a list, in a bar. */
export function FailureLine({ text, onRetry, of }: { text: string; onRetry?: () => unknown; of?: string }) {
  const [retry, busy] = usePress(onRetry);
  return (
    <Line wrap style={{ rowGap: 0 }}>
      <Words role="alert" aria-live="polite" size="sm" color={ALARM} style={{ flexGrow: 1, flexBasis: 150 }}>
        {text}
      </Words>
      {onRetry ? (
        <Press
          role="button"
          aria-label={of ? `Try Again: ${of}` : 'Try Again'}
          aria-busy={busy}
          hitSlop={12}
          onPress={retry}
          style={{ minHeight: 32, justifyContent: 'center', opacity: busy ? 0.5 : 1 }}
        >
          <Words size="sm" bold color={Colors.primary}>
            Try Again
          </Words>
        </Press>
      ) : null}
    </Line>
  );
}

/** Tells of a failure in the height of one small line of text. A press on the text tries again. */
export function FailureWords({ text, onRetry, of }: { text: string; onRetry: () => unknown; of?: string }) {
  const [retry, busy] = usePress(onRetry);
  return (
    <Press
      role="button"
      aria-label={of ? `Try Again: ${of}` : 'Try Again'}
      aria-busy={busy}
      onPress={retry}
      // The padding makes the text large enough for a finger. The negative margin keeps it from taking more room.
      style={{ marginVertical: -Spacing.sm, paddingVertical: Spacing.sm, opacity: busy ? 0.5 : 1 }}
    >
      <IconWords icon={RefreshCw} gap="xs" size="xs" lines={1} role="alert" color={ALARM} style={{ lineHeight: 15 }}>
        {text}
      </IconWords>
    </Press>
  );
}

/** A red that is dark enough for text, and for a background with white text. */
const ALARM = Tones.red.icon;
