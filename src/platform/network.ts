import { addNetworkStateListener, getNetworkStateAsync, type NetworkState, NetworkStateType } from 'expo-network';

/** `reachable` is null while nobody knows yet. Returns the end of the watch. */
export function watchConnection(report: (connected: boolean, reachable: boolean | null) => void) {
  let isKnown = false;
  function tell({ type, isInternetReachable }: NetworkState) {
    isKnown = true;
    // Where Android can't tell, the package says "unreachable". Only a request finds out.
    if (type === NetworkStateType.UNKNOWN) report(true, null);
    else report(type !== NetworkStateType.NONE, isInternetReachable ?? null);
  }
  const listener = addNetworkStateListener(tell);
  // A change that was told meanwhile is newer.
  getNetworkStateAsync().then((state) => isKnown || tell(state));
  return () => listener.remove();
}
