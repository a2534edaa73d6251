import { useAppRefresh } from '@/core/refresh';
import { RefreshControl, type RefreshControlProps } from '@/platform/RefreshControl';
import { Colors } from '@/ui/tokens';

type GlobalRefreshControlProps = Pick<RefreshControlProps, 'progressViewOffset' | 'style' | 'children'> & {
  color?: string;
};

/** Reloads the data of the whole app, not only of this screen, when the page is pulled down. */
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

/** `GlobalRefreshControl` as an element, for the `refreshControl` of a list or a scroll view. */
export const useGlobalRefreshControl = (progressViewOffset = 0) => (
  <GlobalRefreshControl progressViewOffset={progressViewOffset} />
);
