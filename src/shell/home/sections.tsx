// What the sections of every home are made of.
import { CombinedGraphQLErrors } from '@apollo/client/errors';
import type { ReactNode } from 'react';
import { ActivityIndicator, Pressable, Text, View, type ViewStyle } from 'react-native';
import type { Icon } from '@/ui/Button';
import type { Answer } from '@/ui/data';
import { FailureCard } from '@/ui/ErrorScreen';
import { Pill } from '@/ui/Pill';
import { IconSquare } from '@/ui/rows';
import { Colors, FontSize, FontWeight, Radius, Shadow, Spacing } from '@/ui/tokens';
import { type HomeTone, toneOf } from './homeTile';

export const card: ViewStyle = { ...Shadow.sm, borderRadius: Radius.lg, backgroundColor: Colors.surface };

export const smallCapitals = {
  fontSize: FontSize.xs,
  fontWeight: FontWeight.semibold,
  letterSpacing: 0.5,
  textTransform: 'uppercase',
  color: Colors.textSecondary,
} as const;

type SectionProps = {
  title: string;
  /** While what it shows is asked for again. */
  busy?: boolean;
  /** At the other end of the title. */
  right?: ReactNode;
  children?: ReactNode;
};

export const Section = ({ title, busy = false, right, children }: SectionProps) => (
  <View style={{ gap: Spacing.md }}>
    <View
      style={{
        flexDirection: 'row',
        flexWrap: 'wrap',
        alignItems: 'center',
        columnGap: Spacing.sm,
        rowGap: Spacing.xs,
      }}
    >
      <Text role="heading" style={{ fontSize: FontSize.lg, fontWeight: FontWeight.bold, color: Colors.text }}>
        {title}
      </Text>
      {busy ? <ActivityIndicator aria-label={`Loading ${title}`} size="small" color={Colors.textTertiary} /> : null}
      <View style={{ flexGrow: 1 }} />
      {right}
    </View>
    {children}
  </View>
);

/** The coloured mark along an edge of a card. */
export const Edge = ({ color, width = 3, top = false }: { color: string; width?: number; top?: boolean }) => (
  <View
    style={{
      position: 'absolute',
      backgroundColor: color,
      ...(top
        ? { top: 0, right: Spacing.md, left: Spacing.md, height: width }
        : { top: Spacing.md, bottom: Spacing.md, left: 0, width }),
      borderBottomRightRadius: width,
      [top ? 'borderBottomLeftRadius' : 'borderTopRightRadius']: width,
    }}
  />
);

type ToneIconProps = { icon: Icon; tone: HomeTone; size?: number };

/** A picture in the colours of a tone. */
export const ToneIcon = ({ icon, tone, size = 40 }: ToneIconProps) => (
  <IconSquare icon={icon} tone={[toneOf(tone).bg, toneOf(tone).icon]} size={size} />
);

type TonePillProps = { text: string; tone: HomeTone; ink?: string };

/** A word or two in the colours of a tone, each with a capital. */
export const TonePill = ({ text, tone, ink = toneOf(tone).icon }: TonePillProps) => (
  <Pill small letters="capitalize" text={text} colors={[toneOf(tone).bg, ink]} />
);

/** What a section says when there is nothing to list. */
export const EmptyCard = ({ icon: Picture, title, text }: { icon: Icon; title: string; text?: string }) => (
  <View style={{ ...card, alignItems: 'center', gap: Spacing.xs, padding: Spacing.xl }}>
    <Picture size={28} color={Colors.textTertiary} />
    <Text style={{ fontSize: FontSize.md, fontWeight: FontWeight.semibold, textAlign: 'center', color: Colors.text }}>
      {title}
    </Text>
    {text ? (
      <Text style={{ fontSize: FontSize.base, textAlign: 'center', color: Colors.textSecondary }}>{text}</Text>
    ) : null}
  </View>
);

/** What `useAsk` gives: the freshest data there are, also while they are asked for again. */
export type Asked = Answer & { data: unknown };

export const failed = ({ data, loading }: Asked) => !data && !loading;

/** What the server itself says in place of an answer: then there is nothing to try again. */
export const finding = ({ data, error }: Asked) =>
  !data && CombinedGraphQLErrors.is(error) ? error.message : undefined;

/** A number out of an answer: "…" until it is known, "—" when it could not be loaded. */
export const figure = (asked: Asked, count: number) => (asked.data ? String(count) : asked.loading ? '…' : '—');

/** A small "Try Again" for sections that keep their shape without an answer. */
export const Retry = ({ asked, of }: { asked: Asked; of: string }) =>
  failed(asked) ? (
    <Pressable role="button" aria-label={`Try Again: ${of}`} hitSlop={12} onPress={() => asked.refetch()}>
      <Text style={{ fontSize: FontSize.sm, fontWeight: FontWeight.bold, color: Colors.primary }}>Try Again</Text>
    </Pressable>
  ) : null;

type AnsweredProps = {
  asked: Asked;
  color: string;
  /** Beside the spinner. */
  waiting?: string;
  /** In place of the usual words of a failure. */
  failure?: { title?: string; text?: string };
  children: ReactNode;
};

/** The part of a section that needs an answer: a spinner until it comes, and "Try Again" when it did not. */
export function Answered({ asked, color, waiting, failure, children }: AnsweredProps) {
  if (asked.data) return children;
  if (failed(asked)) return <FailureCard {...failure} onRetry={asked.refetch} />;
  return (
    <View style={{ ...card, alignItems: 'center', gap: Spacing.sm, padding: Spacing.xl }}>
      <ActivityIndicator aria-label="Loading" size="small" color={color} />
      {waiting ? <Text style={{ fontSize: FontSize.base, color: Colors.textSecondary }}>{waiting}</Text> : null}
    </View>
  );
}
