import { useApolloClient } from '@apollo/client/react';
import { type ReactNode, useEffect, useRef } from 'react';
import { View } from 'react-native';
import { GlobalRefreshControl } from '@/common/GlobalRefreshControl';
import { useNow, useToday } from '@/core/clock';
import { Page } from '@/ui/Page';
import { useScreenColors } from '@/ui/palette';
import { greeting } from '@/ui/text';
import { Words } from '@/ui/Words';

type HomePageProps = { title: string; line?: ReactNode; children: ReactNode };

/** The page of a home: a greeting, and the sections of the role below it. */
export function HomePage({ title, line, children }: HomePageProps) {
  useFreshDay();
  return (
    <Page reload={<GlobalRefreshControl color={useScreenColors().primary} />} gap="xl">
      <HomeGreeting title={title} line={line} />
      {children}
    </Page>
  );
}

/** Reloads the home at midnight, so that it doesn't show yesterday's attendance as today's. */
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

function HomeGreeting({ title, line }: { title: string; line?: ReactNode }) {
  const hour = useNow().getHours();
  return (
    <View style={{ gap: 2 }}>
      <Words size="sm" strong quiet capitals>
        {greeting(hour)}
      </Words>
      <Words heading size="2xl" bold>
        {title}
      </Words>
      {line}
    </View>
  );
}
