import RefreshCw from 'lucide-react-native/icons/refresh-cw';
import { createContext, use } from 'react';
import type { RefreshControlProps } from 'react-native';
import { ActivityIndicator, Pressable, View } from 'react-native';

export type { RefreshControlProps };

/** Whether the bar above has a refresh button already, so that the list shows none. */
export const RefreshedAbove = createContext(false);

/** A browser's list can't be pulled to refresh it, so a small refresh button stands at its top. */
export function RefreshControl({ refreshing, onRefresh, tintColor, style, children }: RefreshControlProps) {
  return (
    <View style={style}>
      {use(RefreshedAbove) ? null : (
        <Pressable
          role="button"
          aria-label="Refresh"
          aria-busy={refreshing}
          disabled={refreshing}
          hitSlop={10}
          onPress={onRefresh}
          style={{ minWidth: 24, height: 24, alignItems: 'center', justifyContent: 'center' }}
        >
          {refreshing ? (
            <ActivityIndicator size={14} color={(tintColor as string | undefined) ?? QUIET} />
          ) : (
            <RefreshCw size={14} color={QUIET} />
          )}
        </Pressable>
      )}
      {children}
    </View>
  );
}

const QUIET = '#64748B';
