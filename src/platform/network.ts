import { addNetworkStateListener, getNetworkStateAsync, type NetworkState, NetworkStateType } from 'expo-network';
import { AppState } from 'react-native';
import { pause } from './turns';

/** `reachable` is null while nobody knows yet. Returns the end of the watch. */
export function watchConnection(report: (connected: boolean, reachable: boolean | null) => void) {
  let told = 0;
  function tell({ type, isInternetReachable }: NetworkState) {
    // Android cuts off an app that nobody sees, which says nothing of the line.
    if (AppState.currentState === 'background') return;
    told++;
    // Where Android can't tell, the package says "unreachable". Only a request finds out.
    if (type === NetworkStateType.UNKNOWN) report(true, null);
    else report(type !== NetworkStateType.NONE, isInternetReachable ?? null);
  }
  async function look() {
    const before = told;
    const state = await getNetworkStateAsync();
    // What was told meanwhile is newer.
    if (told === before) tell(state);
  }
  look();
  // It takes a moment until the app is let back to the line.
  const back = AppState.addEventListener('change', (state) => state === 'active' && pause(500).then(look));
  const news = addNetworkStateListener(tell);
  return () => {
    back.remove();
    news.remove();
  };
}
