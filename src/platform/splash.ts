/** `keepSplash` keeps the picture that phones show while the app starts, until `hideSplash` removes it. */
export { hideAsync as hideSplash, preventAutoHideAsync as keepSplash } from 'expo-splash-screen';
