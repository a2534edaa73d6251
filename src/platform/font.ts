/** Phones draw nothing in a font that is not loaded, so whoever draws waits for this. */
export { loadAsync as loadFonts } from 'expo-font';
