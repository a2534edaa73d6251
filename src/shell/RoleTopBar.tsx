import { StatusBar } from 'expo-status-bar';
import Bell from 'lucide-react-native/icons/bell';
import RefreshCw from 'lucide-react-native/icons/refresh-cw';
import User from 'lucide-react-native/icons/user';
import { type ComponentProps, type ReactNode, useState } from 'react';
import { View } from 'react-native';
import { openRoute, type Route } from '@/common/openRoute';
import { useAuth } from '@/core/auth';
import { useNotificationModalStore } from '@/core/notifications';
import { useAppRefresh } from '@/core/refresh';
import type { Answer } from '@/data/ask';
import { type Icon, IconButton } from '@/ui/Button';
import { Column, Line } from '@/ui/Card';
import { FailureWords } from '@/ui/ErrorScreen';
import { Spinner } from '@/ui/IconWords';
import { Photo } from '@/ui/Photo';
import { RoomFor } from '@/ui/RoomFor';
import { firstText, initials } from '@/ui/text';
import { Colors, Radius, RoleColors, type RoleKey, Shadow, Spacing } from '@/ui/tokens';
import { useEver } from '@/ui/useEver';
import { Words } from '@/ui/Words';
import { AvatarMenu, RolePill } from './AvatarMenu';
import { NotificationModal } from './NotificationModal';
import { SkeletonLoader } from './SkeletonLoader';

type Name = string | null | undefined;

type RoleTopBarProps = {
  /** The role, which gives the bar its colours and the word below the name. */
  colors: RoleKey;
  /** The person in the bar; null while the record is missing. `initial` replaces the first letter of the name. */
  person?: { name: Name; line: Name; photo?: Name; initial?: string } | null;
  /** The answer with the person's record. If it fails, the bar shows the account's name, and "Try Again" if there is a `refetch`. */
  asked?: Pick<Answer, 'failed'> & Partial<Pick<Answer, 'refetch'>>;
  /** Replaces the round photo of the person, for example by the school's logo. */
  picture?: (look: ComponentProps<typeof Photo>) => ReactNode;
  squareMenuButton?: boolean;
  /** The routes that the menu's rows open. `bell` is for roles whose bell opens a page instead of a sheet. */
  profile?: Route;
  settings: Route;
  bell?: Route;
};

/** The bar with the person who is signed in, and buttons to refresh the app, to see the notices and to open the account's menu. */
export function RoleTopBar({
  colors,
  person,
  asked,
  picture = (look) => <Photo {...look} />,
  squareMenuButton = false,
  profile,
  settings,
  bell,
}: RoleTopBarProps) {
  const { refreshing, refreshApp } = useAppRefresh();
  const notices = useNotificationModalStore();
  const [menu, setMenu] = useState(false);
  const [broken, setBroken] = useState<Name>();
  const { primary, light } = RoleColors[colors];
  const { userDetails: user } = useAuth();
  // Once the bar was shown it stays: when the record is missing, the name comes from the account. Otherwise the menu would disappear.
  const wasShown = useEver(!!person || !!asked?.failed);
  const shown = person ?? (wasShown ? { name: user?.name, line: user?.email } : null);
  if (!shown) return <Blocks colors={colors} />;

  const name = firstText(shown.name, colors);
  const initial = person?.initial ?? initials(name, { words: 1 });
  const photo = person?.photo;
  const button = (label: string, icon: Icon, onPress: () => void, more?: { round?: boolean; disabled?: boolean }) => (
    <IconButton
      label={label}
      icon={icon}
      size={20}
      color={primary}
      onPress={onPress}
      disabled={more?.disabled}
      style={{ borderRadius: more?.round ? 18 : Radius.md, backgroundColor: light }}
    />
  );
  return (
    <Line style={bar}>
      <StatusBar style="dark" />
      {picture({
        uri: photo,
        onBroken: (isBroken) => setBroken(isBroken ? photo : undefined),
        initials: initial,
        color: primary,
        background: light,
      })}
      <Column>
        <Words size="md" strong lines={2}>
          {shown.name}
        </Words>
        {asked?.failed && asked.refetch ? (
          <FailureWords text="Something went wrong" onRetry={asked.refetch} />
        ) : (
          <RolePill role={colors} color={primary} background={light} />
        )}
      </Column>
      {button('Refresh', refreshing ? Spinner : Again, refreshApp, { disabled: refreshing })}
      {button('Notifications', News, () => (bell ? openRoute(bell) : notices.open()))}
      {button('Account menu', Person, () => setMenu(true), { round: !squareMenuButton })}
      <NotificationModal visible={notices.isVisible} onClose={notices.close} />
      <AvatarMenu
        visible={menu}
        onClose={() => setMenu(false)}
        name={name}
        email={shown.line ?? ''}
        role={colors}
        roleColor={primary}
        roleBgColor={light}
        initial={initial}
        // A photo that the bar could not load is not tried again each time the menu opens.
        photoUrl={photo === broken ? null : photo}
        onProfile={profile ? () => openRoute(profile) : undefined}
        onSettings={() => openRoute(settings)}
      />
    </Line>
  );
}

const withThinLines =
  (Picture: Icon): Icon =>
  (look) => <Picture {...look} strokeWidth={1.8} />;
const [Again, News, Person] = [withThinLines(RefreshCw), withThinLines(Bell), withThinLines(User)] as const;
const USUAL = { corner: 22, lines: [110, 160], buttons: 1 } as const;
/** The grey blocks that some roles' bars show until the person is known. */
const BLOCKS: Partial<Record<RoleKey, { corner: number; lines: readonly [number, number]; buttons: number }>> = {
  Teacher: { ...USUAL, buttons: 2 },
  Staff: { ...USUAL, buttons: 2 },
  Admin: { corner: Radius.md, lines: [130, 170], buttons: 2 },
};

function Blocks({ colors }: { colors: RoleKey }) {
  const { corner, lines, buttons } = BLOCKS[colors] ?? USUAL;
  const { userDetails } = useAuth();
  // The students' bar shows only the first name.
  const name = colors === 'Student' ? userDetails?.name?.split(' ')[0] : userDetails?.name;
  return (
    <View role="status" aria-busy aria-label="Loading">
      <Line style={bar}>
        <StatusBar style="dark" />
        <SkeletonLoader width={44} height={44} borderRadius={corner} />
        {/* Takes the height that the bar will have: a long name needs two lines beside three buttons. */}
        <View style={{ flex: 1, marginRight: (3 - buttons) * (36 + Spacing.sm) }}>
          <RoomFor
            what={
              <View style={{ gap: 2 }}>
                <Words size="md" strong lines={2}>
                  {name}
                </Words>
                <RolePill role={colors} color={Colors.text} background={Colors.surface} />
              </View>
            }
          >
            <View style={{ gap: 6 }}>
              <SkeletonLoader width={lines[0]} height={15} borderRadius={Radius.sm} />
              <SkeletonLoader width={lines[1]} height={12} borderRadius={Radius.sm} />
            </View>
          </RoomFor>
        </View>
        <SkeletonLoader width={36} height={36} borderRadius={Radius.md} />
        {buttons > 1 ? <SkeletonLoader width={36} height={36} borderRadius={Radius.md} /> : null}
      </Line>
    </View>
  );
}

const bar = {
  ...Shadow.sm,
  zIndex: 1,
  minHeight: 64,
  paddingHorizontal: Spacing.base,
  paddingVertical: 10,
  borderBottomWidth: 1,
  borderColor: Colors.border,
  backgroundColor: Colors.surface,
} as const;
