/** Loads fonts after the files of the first screen. Nothing waits for them, since browsers show text in a font of their own until then. */
export async function loadFonts(fonts: Record<string, string>) {
  const load = async ([name, address]: [string, string]) =>
    document.fonts.add(await new FontFace(name, `url("${address}")`).load());
  setTimeout(() => {
    Promise.all(Object.entries(fonts).map(load)).catch((error) => console.warn('Could not load the font:', error));
  }, 1_000);
}
