import type { RefreshControlProps } from 'react-native';
import { ActivityIndicator, Pressable, Text, View } from 'react-native';

export type { RefreshControlProps };

/** There is nothing to pull in a browser, so a button stands over the list instead. */
export function RefreshControl({
  refreshing,
  onRefresh,
  tintColor,
  progressViewOffset = 0,
  style,
  children,
}: RefreshControlProps) {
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
          top: 8 + progressViewOffset,
          right: 8,
          width: 32,
          height: 32,
          borderRadius: 16,
          alignItems: 'center',
          justifyContent: 'center',
          backgroundColor: '#FFFFFFE6',
          boxShadow: '0 1px 3px #0F172A40',
        }}
      >
        {refreshing ? (
          <ActivityIndicator size="small" color={color} />
        ) : (
          <Text style={{ color, fontSize: 18, lineHeight: 20 }}>↻</Text>
        )}
      </Pressable>
    </View>
  );
}
