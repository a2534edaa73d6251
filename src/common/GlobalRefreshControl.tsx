import { useAppRefresh } from '@/core/refresh';
import { RefreshControl, type RefreshControlProps } from '@/platform/RefreshControl';
import { Colors } from '@/ui/tokens';

type GlobalRefreshControlProps = Pick<RefreshControlProps, 'progressViewOffset' | 'style' | 'children'> & {
  color?: string;
};

/** Pulled down, it loads the whole app anew, whatever screen it stands on. */
export function GlobalRefreshControl({
  progressViewOffset = 0,
  style,
  children,
  color = Colors.primary,
}: GlobalRefreshControlProps) {
  const { refreshing, refreshApp } = useAppRefresh();
  return (
    <RefreshControl
      refreshing={refreshing}
      onRefresh={refreshApp}
      progressViewOffset={progressViewOffset}
      tintColor={color}
      colors={[color]}
      style={style}
    >
      {children}
    </RefreshControl>
  );
}

/** The same as an element, for a list or a scroll view. */
export const useGlobalRefreshControl = (progressViewOffset = 0) => (
  <GlobalRefreshControl progressViewOffset={progressViewOffset} />
);
