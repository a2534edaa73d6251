import { useApolloClient } from '@apollo/client/react';
import { type ReactNode, useEffect, useRef } from 'react';
import { ScrollView, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useNow, useToday } from '@/core/clock';
import { greeting } from '@/ui/text';
import { Colors, FontSize, FontWeight, Spacing } from '@/ui/tokens';
import { GlobalRefreshControl } from '../GlobalRefreshControl';
import { smallCapitals } from './sections';

type HomePageProps = { color: string; title: string; line?: ReactNode; children: ReactNode };

/** One page to scroll through: a greeting and the sections of a role. The tab bar floats over its end. */
export function HomePage({ color, title, line, children }: HomePageProps) {
  const { bottom } = useSafeAreaInsets();
  useFreshDay();
  return (
    <ScrollView
      refreshControl={<GlobalRefreshControl color={color} />}
      style={{ flex: 1, backgroundColor: Colors.background }}
      contentContainerStyle={{ gap: Spacing.xl, padding: Spacing.base, paddingBottom: 110 + bottom }}
    >
      <HomeGreeting title={title} line={line} />
      {children}
    </ScrollView>
  );
}

/** What the server says of today is asked for again when the next day begins, so that no mark stays on for a day too long. */
function useFreshDay() {
  const client = useApolloClient();
  const today = useToday();
  const shown = useRef(today);
  useEffect(() => {
    if (shown.current === today) return;
    shown.current = today;
    client.refetchQueries({ include: 'active' }).catch(() => {});
  }, [client, today]);
}

export function HomeGreeting({ title, line }: { title: string; line?: ReactNode }) {
  const hour = useNow().getHours();
  return (
    <View style={{ gap: 2 }}>
      <Text style={{ ...smallCapitals, fontSize: FontSize.sm }}>{greeting(hour)}</Text>
      <Text role="heading" style={{ fontSize: FontSize['2xl'], fontWeight: FontWeight.extraBold, color: Colors.text }}>
        {title}
      </Text>
      {line}
    </View>
  );
}
