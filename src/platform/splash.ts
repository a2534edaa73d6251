/** The picture that stands there while the app starts. */
export { hideAsync as hideSplash, preventAutoHideAsync as keepSplash } from 'expo-splash-screen';
