/** Phones show no text in a font that isn't loaded yet, so the app waits for this before it draws anything. */
export { loadAsync as loadFonts } from 'expo-font';
