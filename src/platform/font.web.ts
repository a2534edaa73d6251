import { type FontSource, loadAsync } from 'expo-font';

/** A browser draws its own font until this one has arrived: nobody waits for it, and the first picture goes before. */
export async function loadFonts(fonts: Record<string, FontSource>) {
  setTimeout(() => loadAsync(fonts).catch((error) => console.warn('Could not load the font:', error)), 1_000);
}
