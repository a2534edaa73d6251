/** Many browsers on computers have no sheet for sharing: there the text is copied. True where it was. */
export async function shareText(title: string, message: string): Promise<boolean> {
  if (navigator.share) await navigator.share({ title, text: message });
  else await navigator.clipboard.writeText(message);
  return !navigator.share;
}
