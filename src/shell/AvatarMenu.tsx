import LogOut from 'lucide-react-native/icons/log-out';
import Settings from 'lucide-react-native/icons/settings';
import User from 'lucide-react-native/icons/user';
import { Pressable, ScrollView, Text, View } from 'react-native';
import { useAuth } from '@/core/auth';
import type { Icon } from '@/ui/Button';
import { Photo } from '@/ui/Photo';
import { Pill } from '@/ui/Pill';
import { IconSquare, type Tone } from '@/ui/rows';
import { Sheet } from '@/ui/Sheet';
import { Colors, FontSize, FontWeight, Spacing } from '@/ui/tokens';
import { YearSwitcher } from './settings/YearSwitcher';

type AvatarMenuProps = {
  visible: boolean;
  onClose: () => void;
  name: string;
  /** The address, or another short line below the name. */
  email: string;
  role: string;
  roleColor: string;
  roleBgColor: string;
  initial: string;
  photoUrl?: string | null;
  onProfile?: () => void;
  onSettings?: () => void;
};

/** Who is signed in, the active years, and the way out. */
export function AvatarMenu(menu: AvatarMenuProps) {
  const { visible, onClose, name, email, role, roleColor, roleBgColor, initial, photoUrl } = menu;
  const { logout } = useAuth();
  const then = (action: () => unknown) => () => {
    action();
    onClose();
  };
  return (
    <Sheet open={visible} onClose={onClose} height={0.9}>
      <ScrollView style={{ flexGrow: 0, flexShrink: 1 }} contentContainerStyle={{ paddingBottom: Spacing.sm }}>
        <View style={{ flexDirection: 'row', alignItems: 'center', gap: Spacing.md, padding: Spacing.base }}>
          <Photo
            uri={photoUrl}
            initials={initial}
            color={roleColor}
            background={roleBgColor}
            size={56}
            ring={{ borderWidth: 2.5, borderColor: roleColor }}
          />
          <View style={{ flex: 1, gap: 2 }}>
            <Text
              role="heading"
              numberOfLines={1}
              style={{ fontSize: FontSize.lg, fontWeight: FontWeight.bold, color: Colors.text }}
            >
              {name}
            </Text>
            {email ? (
              <Text numberOfLines={1} style={{ fontSize: FontSize.base, color: Colors.textSecondary }}>
                {email}
              </Text>
            ) : null}
            <RolePill role={role} color={roleColor} background={roleBgColor} />
          </View>
        </View>
        <Divider />
        <YearSwitcher compact roleColor={roleColor} roleBgColor={roleBgColor} onChanged={onClose} />
        {menu.onProfile ? (
          <Item icon={User} tone={[Colors.successLight, '#059669']} label="Profile" onPress={then(menu.onProfile)} />
        ) : null}
        {menu.onSettings ? (
          <Item icon={Settings} tone={['#F5F3FF', '#7C3AED']} label="Settings" onPress={then(menu.onSettings)} />
        ) : null}
        <Divider />
        <Item
          icon={LogOut}
          tone={[Colors.errorLight, Colors.error]}
          label="Sign Out"
          color={Colors.error}
          onPress={then(logout)}
        />
      </ScrollView>
    </Sheet>
  );
}

const Divider = () => <View style={{ height: 1, marginHorizontal: Spacing.base, backgroundColor: Colors.border }} />;

type ItemProps = { icon: Icon; tone: Tone; label: string; color?: string; onPress: () => void };

const Item = ({ icon, tone, label, color = Colors.text, onPress }: ItemProps) => (
  <Pressable
    role="button"
    onPress={onPress}
    style={({ pressed }) => ({
      minHeight: 60,
      flexDirection: 'row',
      alignItems: 'center',
      gap: Spacing.md,
      paddingHorizontal: Spacing.base,
      paddingVertical: Spacing.sm,
      opacity: pressed ? 0.6 : 1,
    })}
  >
    <IconSquare icon={icon} tone={tone} />
    <Text style={{ fontSize: FontSize.md, fontWeight: FontWeight.medium, color }}>{label}</Text>
  </Pressable>
);

/** The role below a person's name. */
export const RolePill = ({ role, color, background }: { role: string; color: string; background: string }) => (
  <Pill small letters="uppercase" text={role} colors={[background, color]} style={{ alignSelf: 'flex-start' }} />
);
