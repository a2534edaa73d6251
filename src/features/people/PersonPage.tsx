import { StatusBar } from 'expo-status-bar';
import ArrowLeft from 'lucide-react-native/icons/arrow-left';
import UserX from 'lucide-react-native/icons/user-x';
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { GlobalRefreshControl } from '@/common/GlobalRefreshControl';
import { useGoBack } from '@/common/headers/useGoBack';
import { Button, IconButton } from '@/ui/Button';
import { Page } from '@/ui/Page';
import { PageTitle } from '@/ui/PageTitle';
import { Photo } from '@/ui/Photo';
import { useScreenColors } from '@/ui/palette';
import { Colors, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';

type PersonPageProps = {
  name: string;
  code: string;
  photo?: string | null;
  initials: string;
  /** Shows a back button on the page. Without it, people use the back button of the phone. */
  back?: boolean;
  /** The person's status, shown below the code. */
  state: ReactNode;
  children: ReactNode;
};

/** The page of a person: a coloured band with the name, and the record below it. */
export const PersonPage = ({ children, ...person }: PersonPageProps) => (
  <Page padded={false} reload={<GlobalRefreshControl />}>
    <Band {...person} />
    <View style={{ gap: Spacing.md, padding: Spacing.base }}>{children}</View>
  </Page>
);

function Band({ name, code, photo, initials, back = true, state }: Omit<PersonPageProps, 'children'>) {
  const { primary } = useScreenColors();
  const { top } = useSafeAreaInsets();
  const goBack = useGoBack();
  return (
    <View
      style={{
        alignItems: 'center',
        gap: Spacing.sm,
        padding: Spacing.xl,
        paddingTop: top + Spacing.lg,
        backgroundColor: primary,
      }}
    >
      <StatusBar style="light" />
      {back ? (
        <IconButton
          label="Back"
          icon={ArrowLeft}
          color={Colors.textOnPrimary}
          onPress={goBack}
          style={{ position: 'absolute', top: top + Spacing.sm, left: Spacing.sm, minWidth: 44, minHeight: 44 }}
        />
      ) : null}
      <Photo uri={photo} initials={initials} size={80} color={primary} background={Colors.surface} />
      <PageTitle tab="Profile" size="xl" bold centred color={Colors.textOnPrimary}>
        {name}
      </PageTitle>
      <Words centred color={Colors.textOnPrimary}>
        {code}
      </Words>
      {state}
    </View>
  );
}

/** Shown in place of a person's page when there is no record, such as in a browser's tab that was opened with the page's address. */
export function Unavailable({ title }: { title: string }) {
  const goBack = useGoBack();
  return (
    <View
      style={{
        flex: 1,
        alignItems: 'center',
        justifyContent: 'center',
        gap: Spacing.base,
        padding: Spacing.xl,
        backgroundColor: Colors.background,
      }}
    >
      <UserX size={44} color={Colors.textTertiary} />
      <PageTitle size="lg" bold centred>
        {title}
      </PageTitle>
      <Button label="Go Back" icon={ArrowLeft} color={Colors.primary} onPress={goBack} />
    </View>
  );
}
