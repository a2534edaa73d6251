import { Stack } from 'expo-router';
import { Colors, type RoleKey } from '@/ui/tokens';
import { QuickAccessHeader } from './QuickAccessHeader';

/** A stack whose screens stand under the role's header, with titles by route. One without a title draws its own. */
export function titledStack(role: RoleKey, titles: Record<string, string>) {
  return function TitledStack() {
    return (
      <Stack
        screenOptions={({ route }) => ({
          headerShown: route.name in titles,
          header: () => <QuickAccessHeader title={titles[route.name]} role={role} />,
          contentStyle: { backgroundColor: Colors.background },
        })}
      />
    );
  };
}
