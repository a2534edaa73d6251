/** Fetches a file and puts it where the browser keeps its downloads. */
export async function download(address: string, name: string): Promise<string> {
  const answer = await fetch(address);
  if (!answer.ok) throw new Error();
  const link = document.createElement('a');
  link.href = URL.createObjectURL(await answer.blob());
  link.download = name;
  link.click();
  // The browser reads it a moment later.
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000);
  return name;
}

/** What has been downloaded is the person's already. */
export const share: ((uri: string) => Promise<void>) | undefined = undefined;
