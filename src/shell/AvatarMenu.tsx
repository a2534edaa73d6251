import LogOut from 'lucide-react-native/icons/log-out';
import Settings from 'lucide-react-native/icons/settings';
import User from 'lucide-react-native/icons/user';
import { View } from 'react-native';
import { useAuth } from '@/core/auth';
import type { Icon } from '@/ui/Button';
import { Column, Line } from '@/ui/Card';
import { IconSquare, type IconTone } from '@/ui/IconRows';
import { Photo } from '@/ui/Photo';
import { Pill } from '@/ui/Pill';
import { Press } from '@/ui/Press';
import { Sheet } from '@/ui/Sheet';
import { ScrollView } from '@/ui/scrolling';
import { Colors, FontWeight, Spacing, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { YearSwitcher } from './settings/YearSwitcher';

type AvatarMenuProps = {
  visible: boolean;
  onClose: () => void;
  name: string;
  /** The mail address or another short line below the name. */
  email: string;
  role: string;
  roleColor: string;
  roleBgColor: string;
  initial: string;
  photoUrl?: string | null;
  onProfile?: () => void;
  onSettings?: () => void;
};

/** The menu of the account: the person, the active years, and the way to sign out. */
export function AvatarMenu(menu: AvatarMenuProps) {
  const { visible, onClose, name, email, role, roleColor, roleBgColor, initial, photoUrl } = menu;
  const { logout } = useAuth();
  const closeAfter = (action: () => unknown) => () => {
    action();
    onClose();
  };
  return (
    <Sheet title="Account" titled={false} open={visible} onClose={onClose} height={0.9}>
      <ScrollView style={{ flexGrow: 0, flexShrink: 1 }} contentContainerStyle={{ paddingBottom: Spacing.sm }}>
        <Line gap="md" style={{ padding: Spacing.base }}>
          <Photo
            uri={photoUrl}
            initials={initial}
            color={roleColor}
            background={roleBgColor}
            size={56}
            ring={{ borderWidth: 2.5, borderColor: roleColor }}
          />
          <Column>
            <Words heading size="lg" bold lines={2}>
              {name}
            </Words>
            {email ? (
              <Words quiet lines={1}>
                {email}
              </Words>
            ) : null}
            <RolePill role={role} color={roleColor} background={roleBgColor} />
          </Column>
        </Line>
        <Divider />
        <YearSwitcher compact roleColor={roleColor} roleBgColor={roleBgColor} onChanged={onClose} />
        {menu.onProfile ? (
          <Item icon={User} tone="emerald" label="Profile" onPress={closeAfter(menu.onProfile)} />
        ) : null}
        {menu.onSettings ? (
          <Item icon={Settings} tone="violet" label="Settings" onPress={closeAfter(menu.onSettings)} />
        ) : null}
        <Divider />
        <Item icon={LogOut} tone="red" label="Sign Out" color={Tones.red.icon} onPress={closeAfter(logout)} />
      </ScrollView>
    </Sheet>
  );
}

const Divider = () => <View style={{ height: 1, marginHorizontal: Spacing.base, backgroundColor: Colors.border }} />;

type ItemProps = { icon: Icon; tone: IconTone; label: string; color?: string; onPress: () => void };

const Item = ({ icon, tone, label, color, onPress }: ItemProps) => (
  <Press role="button" onPress={onPress} style={({ pressed }) => ({ opacity: pressed ? 0.6 : 1 })}>
    <Line gap="md" style={{ minHeight: 60, paddingHorizontal: Spacing.base, paddingVertical: Spacing.sm }}>
      <IconSquare icon={icon} tone={tone} />
      <Words size="md" color={color} style={{ fontWeight: FontWeight.medium }}>
        {label}
      </Words>
    </Line>
  </Press>
);

/** The role below a person's name. */
export const RolePill = ({ role, color, background }: { role: string; color: string; background: string }) => (
  <Pill small letters="uppercase" text={role} colors={[background, color]} style={{ alignSelf: 'flex-start' }} />
);
