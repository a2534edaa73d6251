/*
 * Shows the administrators' menu: the modules that `useVisibleTiles` lets through, turned into
 * rows, and then a fixed tail that no module check touches. The tiles and the menu thus draw on
 * one table.
 */
import Settings from 'lucide-react-native/icons/settings';
import Shield from 'lucide-react-native/icons/shield';
import { View } from 'react-native';
import { Colors, RoleColors, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { ADMIN_MENU_ITEMS } from '../home/tiles/admin';
import { useVisibleTiles } from '../home/visibleTiles';
import { MenuScreen, menuRow } from './MenuScreen';

/** The rows that follow the modules in the menu. */
export const adminMenu = [
  menuRow(Settings, 'Settings', 'Academic and fiscal year preferences', '/(adminTabs)/settings', 'violet'),
  menuRow(Shield, 'Privacy Policy', 'How we collect and use your data', '/(mainScreen)/privacyPolicy', [
    Colors.infoLight,
    Tones.blue.icon,
  ]),
];

export function AdminMenuScreen() {
  // `note` comes after the spread, so it wins over a `note` from `menuRow`. `??` turns a null code
  // into undefined.
  const modules = useVisibleTiles(ADMIN_MENU_ITEMS).map(({ icon, label, subtitle, route, moduleId, tone }) => ({
    ...menuRow(icon, label, subtitle, route, tone),
    note: moduleId ?? undefined,
  }));
  const card = (
    <View style={{ gap: 4 }}>
      <Words size="sm" bold capitals color={RoleColors.Admin.primary}>
        Admin Modules
      </Words>
      <Words heading size="3xl" bold>
        More
      </Words>
      <Words quiet style={{ lineHeight: 20 }}>
        Open module-aware admin tools for people, attendance, accounts, results, leave, and news.
      </Words>
    </View>
  );
  // With all 17 modules visible this makes 19 rows; with none, the two fixed ones remain.
  return <MenuScreen card={card} rows={[...modules, ...adminMenu]} />;
}
