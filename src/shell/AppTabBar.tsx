import { LinearGradient } from 'expo-linear-gradient';
import type { BottomTabBarProps } from 'expo-router/js-tabs';
import { type ReactNode, useEffect, useState } from 'react';
import { Animated, type ColorValue, StyleSheet, View } from 'react-native';
import { inBrowser } from '@/platform/browser';
import { usePageTitle } from '@/platform/usePageTitle';
import { Press } from '@/ui/Press';
import { Colors, FontSize, FontWeight, tint } from '@/ui/tokens';

export const TAB_BAR_HEIGHT = 70;

export const TAB_BAR_STYLE = {
  position: 'absolute',
  left: 16,
  right: 16,
  height: TAB_BAR_HEIGHT,
  borderRadius: 22,
  borderWidth: 1,
  borderColor: Colors.border,
  backgroundColor: Colors.surface,
  elevation: 10,
  shadowColor: Colors.textPrimary,
  shadowOffset: { width: 0, height: 5 },
  shadowOpacity: 0.09,
  shadowRadius: 16,
} as const;

/** The bar of every role's tabs. It floats over the lower edge of the screen. */
export function AppTabBar({ state, descriptors, emitter, navigateToTab, insets }: BottomTabBarProps) {
  const current = descriptors[state.routes[state.index]?.key ?? '']?.options;
  usePageTitle(current?.title ?? '');
  const ground = String(StyleSheet.flatten(current?.sceneStyle)?.backgroundColor ?? Colors.background);
  return (
    <>
      {/* Fades the page out, or cut words and icons would show below the floating bar. */}
      <LinearGradient
        colors={[tint(ground, '00'), ground]}
        locations={[0, 0.5]}
        style={{ ...strip, height: insets.bottom + 12 + TAB_BAR_HEIGHT }}
      />
      <View role="tablist" style={[TAB_BAR_STYLE, { bottom: insets.bottom + 12, flexDirection: 'row' }]}>
        {state.routes.map((route, index) => {
          const options = descriptors[route.key]?.options ?? {};
          if (StyleSheet.flatten(options.tabBarItemStyle)?.display === 'none') return null;
          const focused = index === state.index;
          const press = () => {
            const event = emitter.emit({ type: 'tabPress', target: route.key, canPreventDefault: true });
            if (!focused && !event.defaultPrevented) navigateToTab(route.key);
          };
          return (
            <TabItem
              // `route.key` changes with the first visit, which would rebuild the tab and take the keyboard's focus from it.
              key={route.name}
              focused={focused}
              label={typeof options.tabBarLabel === 'string' ? options.tabBarLabel : (options.title ?? route.name)}
              icon={(color) => options.tabBarIcon?.({ focused, color, size: 22 })}
              activeColor={options.tabBarActiveTintColor ?? Colors.primary}
              inactiveColor={options.tabBarInactiveTintColor ?? Colors.textTertiary}
              onPress={press}
              onLongPress={() => emitter.emit({ type: 'tabLongPress', target: route.key })}
            />
          );
        })}
      </View>
    </>
  );
}

const strip = { position: 'absolute', right: 0, bottom: 0, left: 0, pointerEvents: 'none' } as const;

type TabItemProps = {
  focused: boolean;
  label: string;
  icon: (color: ColorValue) => ReactNode;
  activeColor: ColorValue;
  inactiveColor: ColorValue;
  onPress: () => void;
  onLongPress: () => void;
};

export function TabItem({ focused, label, icon, activeColor, inactiveColor, onPress, onLongPress }: TabItemProps) {
  const [progress] = useState(() => new Animated.Value(focused ? 1 : 0));
  useEffect(() => {
    Animated.timing(progress, { toValue: focused ? 1 : 0, duration: 220, useNativeDriver: !inBrowser }).start();
  }, [progress, focused]);
  const between = (from: number, to: number) => progress.interpolate({ inputRange: [0, 1], outputRange: [from, to] });
  const color = progress.interpolate({
    inputRange: [0, 1],
    outputRange: [String(inactiveColor), String(activeColor)],
  });
  const growing = { opacity: progress, transform: [{ scale: between(0.92, 1) }] };

  return (
    <Press
      role="tab"
      aria-label={label}
      aria-selected={focused}
      onPress={onPress}
      onLongPress={onLongPress}
      style={{ flex: 1, alignItems: 'center', justifyContent: 'center' }}
    >
      <View style={{ alignSelf: 'stretch', alignItems: 'center', gap: 3, marginHorizontal: 3, paddingVertical: 9 }}>
        <Animated.View style={[styles.pill, { backgroundColor: pillColor(activeColor) }, growing]} />
        <Animated.View style={[styles.indicator, { backgroundColor: activeColor }, growing]} />
        <Animated.View style={{ transform: [{ translateY: between(0, -1) }] }}>
          {icon(focused ? activeColor : inactiveColor)}
        </Animated.View>
        <Animated.Text
          numberOfLines={1}
          maxFontSizeMultiplier={1.3}
          style={{
            fontSize: FontSize.xs,
            fontWeight: FontWeight.semibold,
            color,
          }}
        >
          {label}
        </Animated.Text>
      </View>
    </Press>
  );
}

/** The tab's colour with an opacity of 12 %. Takes "#RGB" and "#RRGGBB". */
function pillColor(color: ColorValue) {
  const digits = String(color).slice(1);
  const pairs = digits.length === 3 ? [...digits].map((digit) => digit + digit) : (digits.match(/../g) ?? []);
  return `rgba(${pairs.map((pair) => Number.parseInt(pair, 16)).join(', ')}, 0.12)`;
}

const styles = StyleSheet.create({
  pill: { position: 'absolute', top: 1, right: 1, bottom: 1, left: 1, borderRadius: 16 },
  indicator: { position: 'absolute', top: 1, width: 22, height: 3, borderRadius: 2 },
});
