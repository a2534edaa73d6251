import RefreshCw from 'lucide-react-native/icons/refresh-cw';
import { createContext, use } from 'react';
import type { RefreshControlProps } from 'react-native';
import { ActivityIndicator, Pressable, View } from 'react-native';

export type { RefreshControlProps };

/** Whether the screen has a button that refreshes it, which leaves nothing to do for a button here. */
export const RefreshedAbove = createContext(false);

/** There is nothing to pull in a browser, so a small button stands over the list, where the pull would begin. */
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
