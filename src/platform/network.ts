import { addNetworkStateListener, getNetworkStateAsync, type NetworkState, NetworkStateType } from 'expo-network';
import { AppState } from 'react-native';
import { pause } from './turns';

/**
 * Reports at once and after each change whether the phone has a connection, and whether that reaches the internet, which is null while
 * nobody knows. Returns a function that ends the reports.
 */
export function watchConnection(report: (connected: boolean, reachable: boolean | null) => void) {
  let told = 0;
  function tell({ type, isInternetReachable }: NetworkState) {
    // Android cuts the connection of an app in the background, which says nothing about the phone's own.
    if (AppState.currentState === 'background') return;
    told++;
    // When Android doesn't know the kind of connection, the package says "unreachable", though a request may well succeed.
    if (type === NetworkStateType.UNKNOWN) report(true, null);
    else report(type !== NetworkStateType.NONE, isInternetReachable ?? null);
  }
  async function look() {
    const before = told;
    const state = await getNetworkStateAsync();
    // A change that was reported meanwhile is newer than this answer.
    if (told === before) tell(state);
  }
  look();
  // When somebody comes back to the app, Android needs a moment to restore the app's connection.
  const back = AppState.addEventListener('change', (state) => state === 'active' && pause(500).then(look));
  const news = addNetworkStateListener(tell);
  return () => {
    back.remove();
    news.remove();
  };
}
