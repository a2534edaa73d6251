import NetInfo from '@react-native-community/netinfo';

/** `reachable` is null while nobody knows yet. Returns the end of the watch. */
export const watchConnection = (report: (connected: boolean, reachable: boolean | null) => void) =>
  NetInfo.addEventListener((state) => report(state.isConnected !== false, state.isInternetReachable));
