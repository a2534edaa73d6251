import type { RefreshControlProps } from 'react-native';
import { ActivityIndicator, Pressable, Text, View } from 'react-native';

export type { RefreshControlProps };

/** There is nothing to pull in a browser, so a narrow button stands over the list, where the pull would begin. */
export function RefreshControl({ refreshing, onRefresh, tintColor, style, children }: RefreshControlProps) {
  const color = (tintColor as string | undefined) ?? '#4338CA';
  return (
    <View style={style}>
      <Pressable
        role="button"
        aria-label="Refresh"
        aria-busy={refreshing}
        disabled={refreshing}
        hitSlop={10}
        onPress={onRefresh}
        style={{ height: 24, alignItems: 'center', justifyContent: 'center' }}
      >
        {refreshing ? (
          <ActivityIndicator size={14} color={color} />
        ) : (
          <Text style={{ color, fontSize: 12, fontWeight: '600' }}>↻ Refresh</Text>
        )}
      </Pressable>
      {children}
    </View>
  );
}
