/*
 * Builds the tab layouts of seven roles from one table. Each entry of `shells` names the colours
 * and, where needed, the tabs, the top bar and the assistant's route; `layoutOf` turns an entry
 * into a component that puts the role guard around `RoleTabs`. That frame stacks the school's
 * header, the role's bar, the navigator and the assistant button, and passes insets, colours and
 * the space to leave at a page's end down through contexts. A role without a bar gets
 * `TappedNotices` in its place, which answers the notification store by opening a page.
 */
import { Tabs } from 'expo-router/js-tabs';
import Bell from 'lucide-react-native/icons/bell';
import Book from 'lucide-react-native/icons/book';
import Calendar from 'lucide-react-native/icons/calendar';
import Ellipsis from 'lucide-react-native/icons/ellipsis';
import House from 'lucide-react-native/icons/house';
import Rss from 'lucide-react-native/icons/rss';
import { type ComponentType, useEffect } from 'react';
import { View } from 'react-native';
import { SafeAreaInsetsContext, useSafeAreaInsets } from 'react-native-safe-area-context';
import { openRoute, type Route } from '@/common/openRoute';
import { useNotificationModalStore } from '@/core/notifications';
import { useAppPreferences } from '@/core/preferences';
import { RoleGuard } from '@/core/RoleGuard';
import { admits } from '@/core/roles';
import { RefreshedAbove } from '@/platform/RefreshControl';
import type { Icon } from '@/ui/Button';
import { OVER_ASSISTANT, OVER_TABS, PageEnd } from '@/ui/pageEnd';
import { palettes, ScreenColors } from '@/ui/palette';
import { Colors, RoleColors, type RoleKey } from '@/ui/tokens';
import { AppTabBar } from './AppTabBar';
import { AssistantButton, useHasAssistant } from './AssistantButton';
import { SchoolIdentityHeader } from './SchoolIdentityHeader';
import { TopBar, TopBarAdmin, TopBarParents, TopBarPrincipal, TopBarStaff, TopBarTeacher } from './TopBars';

const tab = (title: string, Picture: Icon) => ({
  title,
  // The navigator passes the tint for the tab's present state, typed here as `unknown`; `String`
  // makes it the text that the icon takes.
  tabBarIcon: ({ color, size }: { color: unknown; size: number }) => (
    <Picture size={size} strokeWidth={1.8} color={String(color)} />
  ),
});

/**
 * The keys are also the route names given to `Tabs.Screen`, so a key can only be renamed together
 * with its route.
 */
const TABS = {
  index: tab('Home', House),
  feed: tab('Feed', Rss),
  calendar: tab('Calendar', Calendar),
  learn: tab('Learn', Book),
  notices: tab('Notices', Bell),
  menu: tab('More', Ellipsis),
  /** The settings are opened from the menu, so the bar has no item for them. */
  settings: { tabBarItemStyle: { display: 'none' } },
} as const;
type Tab = keyof typeof TABS;
/**
 * For roles that list no tabs of their own. The navigator gets its screens in the order of this
 * list.
 */
const USUAL: readonly Tab[] = ['index', 'feed', 'calendar', 'menu'];

/**
 * `colors` picks more than the look: `layoutOf` also uses it as the key into `admits`, so changing
 * it changes whom the guard lets in.
 */
type Shell = {
  colors: RoleKey;
  tabs?: readonly Tab[];
  TopBar?: ComponentType;
  /** The route of this role's AI assistant. */
  assistant?: Route;
};

/**
 * `satisfies` checks each entry but keeps the exact keys, so a misspelt `shells.…` below is a type
 * error.
 */
const shells = {
  student: {
    colors: 'Student',
    tabs: ['index', 'feed', 'calendar', 'learn', 'menu'],
    TopBar,
  },
  parent: { colors: 'Parent', TopBar: TopBarParents },
  teacher: {
    colors: 'Teacher',
    TopBar: TopBarTeacher,
    assistant: '/(teacherScreen)/ai',
  },
  principal: {
    colors: 'Principal',
    TopBar: TopBarPrincipal,
    assistant: '/(principalScreen)/ai',
  },
  staff: {
    colors: 'Staff',
    TopBar: TopBarStaff,
  },
  admin: {
    colors: 'Admin',
    tabs: [...USUAL, 'settings'],
    TopBar: TopBarAdmin,
  },
  management: {
    colors: 'Management',
    tabs: ['index', 'feed', 'calendar', 'notices', 'menu', 'settings'],
  },
} satisfies Record<string, Shell>;

/** Opens the page of notices when a push message is tapped, for roles without a top bar, which have no sheet of notices. */
function TappedNotices() {
  const { isVisible, close } = useNotificationModalStore();
  useEffect(() => {
    if (!isVisible) return;
    // Resets the flag before leaving. If it stayed true, the next tap would not change it, and the
    // effect would not run again.
    close();
    openRoute('/(managementScreen)/notices');
  }, [isVisible, close]);
  return null;
}

/** The frame of a role's main screens: the school and the person at the top, the tabs at the bottom. */
function RoleTabs({ colors, tabs = USUAL, TopBar: Bar, ...shell }: Shell) {
  // Called for every role, since a hook may not be conditional; the argument tells whether the
  // role has a route at all.
  const hasAssistant = useHasAssistant(shell.assistant !== undefined);
  const { colorScheme } = useAppPreferences();
  const insets = useSafeAreaInsets();
  // The header keeps clear of the status bar already, so the tabs below it need no space for it.
  const below = { ...insets, top: 0 };
  // Only the settings have a dark look.
  const sceneStyle = { backgroundColor: palettes[colorScheme].background };
  // The changed insets wrap the navigator alone. The header adds the real top inset to its own
  // padding, so it has to stay outside: with a top inset of 47 it pads 47 + 5, while the screens
  // below get 0.
  return (
    <View style={{ flex: 1, backgroundColor: Colors.background }}>
      <SchoolIdentityHeader />
      {Bar ? <Bar /> : <TappedNotices />}
      <SafeAreaInsetsContext value={below}>
        <PageEnd value={hasAssistant ? OVER_ASSISTANT : OVER_TABS}>
          <RefreshedAbove value={!!Bar}>
            <ScreenColors value={RoleColors[colors]}>
              <Tabs
                // "Back" leads from the settings to the menu that has opened them.
                backBehavior="history"
                tabBar={(props) => <AppTabBar {...props} />}
                screenOptions={{
                  headerShown: false,
                  sceneStyle: { backgroundColor: Colors.background },
                  tabBarActiveTintColor: RoleColors[colors].primary,
                  tabBarInactiveTintColor: Colors.textTertiary,
                }}
              >
                {tabs.map((name) => (
                  <Tabs.Screen
                    key={name}
                    name={name}
                    options={name === 'settings' ? { ...TABS[name], sceneStyle } : TABS[name]}
                  />
                ))}
              </Tabs>
            </ScreenColors>
          </RefreshedAbove>
        </PageEnd>
      </SafeAreaInsetsContext>
      {hasAssistant && shell.assistant ? (
        <AssistantButton route={shell.assistant} color={RoleColors[colors].primary} />
      ) : null}
    </View>
  );
}

/**
 * Called once per role when the module loads. Called during a render, it would give a new
 * component type each time, and React would mount all the tabs anew.
 */
const layoutOf = (shell: Shell) => () => (
  <RoleGuard admit={admits[shell.colors]}>
    <RoleTabs {...shell} />
  </RoleGuard>
);

export const StudentTabLayout = layoutOf(shells.student);
export const ParentTabLayout = layoutOf(shells.parent);
export const TeacherTabLayout = layoutOf(shells.teacher);
export const PrincipalTabLayout = layoutOf(shells.principal);
export const StaffTabLayout = layoutOf(shells.staff);
export const AdminTabLayout = layoutOf(shells.admin);
/**
 * The one entry without a `TopBar`: its notices are a tab, and `TappedNotices` handles the push
 * messages.
 */
export const ManagementTabLayout = layoutOf(shells.management);
