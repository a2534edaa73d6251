/** Keep and remove the picture that phones show while the app starts. */
export { hideAsync as hideSplash, preventAutoHideAsync as keepSplash } from 'expo-splash-screen';
