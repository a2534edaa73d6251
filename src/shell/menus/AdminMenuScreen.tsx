import Settings from 'lucide-react-native/icons/settings';
import Shield from 'lucide-react-native/icons/shield';
import { Text, View } from 'react-native';
import { Colors, FontSize, FontWeight, RoleColors } from '@/ui/tokens';
import { toneOf, useVisibleTiles } from '../home/homeTile';
import { ADMIN_MENU_ITEMS } from '../home/tiles/admin';
import { MenuScreen, menuRow } from './MenuScreen';

/** After the modules that the school uses. */
export const adminMenu = [
  menuRow(Settings, 'Settings', 'Academic and fiscal year preferences', '(adminTabs)/settings', ['#F5F3FF', '#7C3AED']),
  menuRow(Shield, 'Privacy Policy', 'How we collect and use your data', '(mainScreen)/privacyPolicy', [
    '#EFF6FF',
    '#2563EB',
  ]),
];

export function AdminMenuScreen() {
  const modules = useVisibleTiles(ADMIN_MENU_ITEMS).map(({ icon, label, subtitle, route, moduleId, tone }) => {
    const { bg, icon: color } = toneOf(tone);
    return { ...menuRow(icon, label, subtitle, route, [bg, color]), note: moduleId ?? undefined };
  });
  const card = (
    <View style={{ gap: 4 }}>
      <Text
        style={{
          fontSize: FontSize.sm,
          fontWeight: FontWeight.bold,
          textTransform: 'uppercase',
          color: RoleColors.Admin.primary,
        }}
      >
        Admin Modules
      </Text>
      <Text role="heading" style={{ fontSize: FontSize['3xl'], fontWeight: FontWeight.extraBold, color: Colors.text }}>
        More
      </Text>
      <Text style={{ fontSize: FontSize.base, lineHeight: 20, color: Colors.textSecondary }}>
        Open module-aware admin tools for people, attendance, accounts, results, leave, and news.
      </Text>
    </View>
  );
  return <MenuScreen colors="Admin" card={card} rows={[...modules, ...adminMenu]} />;
}
