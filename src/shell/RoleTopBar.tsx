import { StatusBar } from 'expo-status-bar';
import Bell from 'lucide-react-native/icons/bell';
import RefreshCw from 'lucide-react-native/icons/refresh-cw';
import User from 'lucide-react-native/icons/user';
import { type ReactNode, useState } from 'react';
import { ActivityIndicator, Text, View } from 'react-native';
import { useAppRefresh } from '@/core/refresh';
import { type Icon, IconButton } from '@/ui/Button';
import { firstText, initials } from '@/ui/text';
import { Colors, FontSize, FontWeight, Radius, RoleColors, type RoleKey, Shadow, Spacing } from '@/ui/tokens';
import { AvatarMenu, RolePill } from './AvatarMenu';
import { NotificationModal } from './NotificationModal';
import { openRoute } from './openRoute';
import { Photo } from './Photo';
import { SkeletonLoader } from './SkeletonLoader';

type Name = string | null | undefined;

type RoleTopBarProps = {
  /** The colour set, and with it the word for the role. */
  colors: RoleKey;
  /** Nobody while the record is on its way. */
  person?: { name: Name; line: Name; photo?: Name } | null;
  /** In place of the person's photo or initial. */
  picture?: ReactNode;
  /** The routes behind the menu's rows and, where it opens no sheet, behind the bell. */
  profile?: string;
  settings: string;
  bell?: string;
};

/** Who is signed in, with the ways to refresh the app, to the notices and to the menu of the account. */
export function RoleTopBar({ colors, person, picture, profile, settings, bell }: RoleTopBarProps) {
  const { refreshing, refreshApp } = useAppRefresh();
  const [open, setOpen] = useState<'notices' | 'menu'>();
  const { primary, light } = RoleColors[colors];
  if (!person) return <Placeholder />;

  const close = () => setOpen(undefined);
  const name = firstText(person.name, colors);
  const face = { uri: person.photo, initials: initials(name, { words: 1 }), color: primary, background: light };
  const button = (label: string, icon: Icon, onPress: () => void, round = false) => (
    <IconButton
      label={label}
      icon={icon}
      size={20}
      color={primary}
      onPress={onPress}
      style={{ borderRadius: round ? 18 : Radius.md, backgroundColor: light }}
    />
  );
  return (
    <View style={bar}>
      <StatusBar style="dark" />
      {picture ?? <Photo {...face} ring={{ borderWidth: 2, borderColor: RoleColors[colors].gradient[1] }} />}
      <View style={{ flex: 1, gap: 2 }}>
        <Text
          numberOfLines={1}
          style={{ fontSize: FontSize.md, fontWeight: FontWeight.semibold, color: Colors.textPrimary }}
        >
          {person.name}
        </Text>
        <RolePill role={colors} color={primary} background={light} />
      </View>
      {button('Refresh', refreshing ? Spinner : RefreshCw, refreshApp)}
      {button('Notifications', Bell, () => (bell ? openRoute(bell) : setOpen('notices')))}
      {button('Account menu', User, () => setOpen('menu'), true)}
      {bell ? null : <NotificationModal visible={open === 'notices'} onClose={close} />}
      <AvatarMenu
        visible={open === 'menu'}
        onClose={close}
        name={name}
        email={person.line ?? ''}
        role={colors}
        roleColor={primary}
        roleBgColor={light}
        initial={face.initials}
        photoUrl={person.photo}
        onProfile={profile ? () => openRoute(profile) : undefined}
        onSettings={() => openRoute(settings)}
      />
    </View>
  );
}

const Spinner: Icon = ({ color }) => <ActivityIndicator size="small" color={color} />;

const Placeholder = () => (
  <View aria-busy aria-label="Loading" style={bar}>
    <SkeletonLoader width={44} height={44} borderRadius={22} />
    <View style={{ flex: 1, gap: 6 }}>
      <SkeletonLoader width={110} height={15} borderRadius={Radius.sm} />
      <SkeletonLoader width={160} height={12} borderRadius={Radius.sm} />
    </View>
    <SkeletonLoader width={36} height={36} borderRadius={Radius.md} />
  </View>
);

const bar = {
  ...Shadow.sm,
  zIndex: 1,
  minHeight: 64,
  flexDirection: 'row',
  alignItems: 'center',
  gap: Spacing.sm,
  paddingHorizontal: Spacing.base,
  paddingVertical: 10,
  borderBottomWidth: 1,
  borderColor: Colors.border,
  backgroundColor: Colors.surface,
} as const;
