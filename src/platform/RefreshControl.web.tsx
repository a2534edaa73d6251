import type { RefreshControlProps } from 'react-native';
import { ActivityIndicator, Pressable, Text, View } from 'react-native';

export type { RefreshControlProps };

/** There is nothing to pull in a browser, so a button stands over the list instead. */
export function RefreshControl({ refreshing, onRefresh, tintColor, style, children }: RefreshControlProps) {
  const color = (tintColor as string | undefined) ?? '#4338CA';
  return (
    <View style={style}>
      {children}
      <Pressable
        role="button"
        aria-label="Refresh"
        aria-busy={refreshing}
        disabled={refreshing}
        onPress={onRefresh}
        style={{
          position: 'absolute',
          // Clear of the tab bar and of the buttons on the right.
          bottom: 104,
          left: 12,
          width: 44,
          height: 44,
          borderRadius: 22,
          alignItems: 'center',
          justifyContent: 'center',
          backgroundColor: '#FFFFFFE6',
          boxShadow: '0 2px 6px #0F172A40',
        }}
      >
        {refreshing ? (
          <ActivityIndicator size="small" color={color} />
        ) : (
          <Text style={{ color, fontSize: 22, lineHeight: 26 }}>↻</Text>
        )}
      </Pressable>
    </View>
  );
}
