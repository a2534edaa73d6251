import type { ErrorLike } from '@apollo/client';
import type { ReactNode } from 'react';
import { ActivityIndicator, ScrollView, Text, View, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useNow } from '@/core/clock';
import { useAppRefresh } from '@/core/refresh';
import { RefreshControl } from '@/platform/RefreshControl';
import type { Icon } from '@/ui/Button';
import { FailureCard } from '@/ui/ErrorScreen';
import { greeting } from '@/ui/text';
import { Colors, FontSize, FontWeight, Radius, Shadow, Spacing } from '@/ui/tokens';

/** The tab bar floats over the end of the page. */
const END = 110;

/** Every home: one page to scroll through, with a greeting on top, which is pulled down to load the whole app anew. */
export function HomePage({ title, color, line, children }: HomePageProps) {
  const { refreshing, refreshApp } = useAppRefresh();
  const { bottom } = useSafeAreaInsets();
  return (
    <ScrollView
      refreshControl={
        <RefreshControl refreshing={refreshing} onRefresh={refreshApp} tintColor={color} colors={[color]} />
      }
      style={{ flex: 1, backgroundColor: Colors.background }}
      contentContainerStyle={{ gap: Spacing.xl, padding: Spacing.base, paddingBottom: END + bottom }}
    >
      <HomeGreeting title={title}>{line}</HomeGreeting>
      {children}
    </ScrollView>
  );
}
type HomePageProps = { title: string; color: string; line?: ReactNode; children: ReactNode };

export function HomeGreeting({ title, children }: { title: string; children?: ReactNode }) {
  const hour = useNow().getHours();
  return (
    <View style={{ gap: 2 }}>
      <Text
        style={{
          fontSize: FontSize.sm,
          fontWeight: FontWeight.semibold,
          letterSpacing: 0.8,
          textTransform: 'uppercase',
          color: Colors.textSecondary,
        }}
      >
        {greeting(hour)}
      </Text>
      <Text role="heading" style={{ fontSize: FontSize['2xl'], fontWeight: FontWeight.extraBold, color: Colors.text }}>
        {title}
      </Text>
      {children}
    </View>
  );
}

/** A titled part of a home, with whatever belongs at the right of the title. */
export const Section = ({ title, right, children }: { title: string; right?: ReactNode; children?: ReactNode }) => (
  <View style={{ gap: Spacing.md }}>
    <View style={{ flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: Spacing.sm }}>
      <Text
        role="heading"
        style={{ flexGrow: 1, fontSize: FontSize.lg, fontWeight: FontWeight.bold, color: Colors.text }}
      >
        {title}
      </Text>
      {right}
    </View>
    {children}
  </View>
);

export const card: ViewStyle = { ...Shadow.sm, borderRadius: Radius.lg, backgroundColor: Colors.surface };

/** What a section says when there is nothing to list. */
export function EmptyCard({ icon: Picture, title, text }: { icon: Icon; title: string; text?: string }) {
  return (
    <View style={{ ...card, alignItems: 'center', gap: Spacing.xs, padding: Spacing.xl }}>
      <Picture size={28} color={Colors.textTertiary} />
      <Text style={{ fontSize: FontSize.md, fontWeight: FontWeight.semibold, color: Colors.text }}>{title}</Text>
      {text ? (
        <Text style={{ fontSize: FontSize.base, textAlign: 'center', color: Colors.textSecondary }}>{text}</Text>
      ) : null}
    </View>
  );
}

/** What `useAsk` gives. */
export type Asked<Data = unknown> = {
  data: Data | undefined;
  loading: boolean;
  error?: ErrorLike;
  refetch: () => Promise<unknown>;
};

/** A number that an answer holds: "…" until it is known, "—" when it could not be loaded. */
export const figure = (asked: Asked, count: number) => (asked.data ? String(count) : asked.loading ? '…' : '—');

/** The part of a section that needs an answer: a spinner until it comes, and a way to ask again when it did not. */
export function Answered({ asked, color, waiting, children }: AnsweredProps) {
  if (asked.data) return children;
  if (!asked.loading) return <FailureCard onRetry={asked.refetch} />;
  return (
    <View style={{ ...card, alignItems: 'center', gap: Spacing.sm, padding: Spacing.xl }}>
      <ActivityIndicator aria-label="Loading" size="small" color={color} />
      {waiting ? <Text style={{ fontSize: FontSize.base, color: Colors.textSecondary }}>{waiting}</Text> : null}
    </View>
  );
}
type AnsweredProps = { asked: Asked; color: string; waiting?: string; children: ReactNode };
