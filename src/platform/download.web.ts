/** Fetches a file and puts it where the browser keeps its downloads. */
export async function download(address: string, name: string, signal?: AbortSignal): Promise<string> {
  const answer = await fetch(address, { signal });
  if (!answer.ok) throw new Error();
  const file = await answer.blob();
  const link = document.createElement('a');
  link.href = URL.createObjectURL(file);
  // People open it by its ending.
  link.download = file.type === 'application/pdf' && !/\.pdf$/i.test(name) ? `${name}.pdf` : name;
  link.click();
  // The browser reads it a moment later.
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000);
  return name;
}

/** What has been downloaded is the person's already. */
export const share: ((uri: string, mimeType?: string) => Promise<void>) | undefined = undefined;
