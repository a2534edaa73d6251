/*
 * Lays out a home as one scrolling column that can be refreshed, with the greeting first and the
 * caller's sections after it.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { GlobalRefreshControl } from '@/common/GlobalRefreshControl';
import { useNow } from '@/core/clock';
import { Page } from '@/ui/Page';
import { useScreenColors } from '@/ui/palette';
import { greeting } from '@/ui/text';
import { Words } from '@/ui/Words';

/**
 * The line is a node and not a text, so a home can put an icon in it.
 */
type HomePageProps = { title: string; line?: ReactNode; children: ReactNode };

/** The page of a home: a greeting, and the sections of the role below it. */
export const HomePage = ({ title, line, children }: HomePageProps) => (
  <Page reload={<GlobalRefreshControl color={useScreenColors().primary} />} gap="xl">
    <HomeGreeting title={title} line={line} />
    {children}
  </Page>
);

function HomeGreeting({ title, line }: { title: string; line?: ReactNode }) {
  // Only the hour, from 0 to 23, reaches the greeting.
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
