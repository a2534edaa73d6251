import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useGlobalRefreshControl } from '@/common/GlobalRefreshControl';
import { ErrorScreen } from '@/ui/ErrorScreen';
import { LoadingSpinner } from '@/ui/LoadingSpinner';
import { Page } from '@/ui/Page';
import { Pill } from '@/ui/Pill';
import { Colors } from '@/ui/tokens';

type ProfileProps<Record> = {
  own: {
    record: Record | null | undefined;
    loading: boolean;
    failed: boolean;
    refetch: () => Promise<unknown>;
  };
  header?: ReactNode;
  children: (record: Record) => ReactNode;
};

/** The one record of the screen. Without a sign-in nothing was asked, and there is nothing to ask again. */
export function Profile<Record>({ own: { record, loading, failed, refetch }, header, children }: ProfileProps<Record>) {
  const refreshControl = useGlobalRefreshControl();
  return (
    <View style={{ flex: 1 }}>
      {header}
      {record ? (
        <Page reload={refreshControl}>{children(record)}</Page>
      ) : loading ? (
        <LoadingSpinner />
      ) : (
        <ErrorScreen onRetry={failed ? refetch : undefined} />
      )}
    </View>
  );
}

/** For what the school hasn't written down. */
export const MISSING = 'N/A';

/** On the colours of the role. */
export const Badge = ({ text }: { text: string }) => (
  <Pill text={text} colors={['rgba(0, 0, 0, 0.2)', Colors.textOnPrimary]} />
);
