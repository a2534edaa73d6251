import type { ReactNode } from 'react';
import { GlobalRefreshControl } from '@/common/GlobalRefreshControl';
import { type Answer, Outdated } from '@/data/ask';
import { ErrorScreen } from '@/ui/ErrorScreen';
import { LoadingSpinner } from '@/ui/LoadingSpinner';
import { Page } from '@/ui/Page';
import { Pill } from '@/ui/Pill';
import { Colors } from '@/ui/tokens';

type ProfileProps<Record> = {
  own: Answer & { record: Record | null | undefined };
  header?: ReactNode;
  children: (record: Record) => ReactNode;
};

/** The page with the signed-in person's own record. Without a sign-in nothing was asked, so there is no "Try Again". */
export function Profile<Record>({ own: { record, ...asked }, header, children }: ProfileProps<Record>) {
  return (
    <Page header={header} reload={<GlobalRefreshControl />}>
      {record ? (
        <>
          <Outdated asked={asked} />
          {children(record)}
        </>
      ) : asked.loading ? (
        <LoadingSpinner />
      ) : (
        <ErrorScreen onRetry={asked.failed ? asked.refetch : undefined} />
      )}
    </Page>
  );
}

/** Shown for values that the school has not recorded. */
export const MISSING = 'N/A';

/** A pill for the band in the role's colours. */
export const Badge = ({ text }: { text: string }) => (
  <Pill text={text} colors={['rgba(0, 0, 0, 0.2)', Colors.textOnPrimary]} />
);
