/** A browser draws its own font until this one has arrived: nobody waits for it, and the first picture goes before. */
export async function loadFonts(fonts: Record<string, string>) {
  const load = async ([name, address]: [string, string]) =>
    document.fonts.add(await new FontFace(name, `url("${address}")`).load());
  setTimeout(() => {
    Promise.all(Object.entries(fonts).map(load)).catch((error) => console.warn('Could not load the font:', error));
  }, 1_000);
}
