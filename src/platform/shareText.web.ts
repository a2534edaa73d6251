/** Offers a text to other apps. Many browsers on computers can't: there the text is copied, and the answer is true. */
export async function shareText(title: string, message: string): Promise<boolean> {
  if (navigator.share) await navigator.share({ title, text: message });
  else await navigator.clipboard.writeText(message);
  return !navigator.share;
}
