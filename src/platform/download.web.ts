/** Fetches a file and puts it where the browser keeps its downloads. It fails if a web page comes in place of the file. */
export async function download(address: string, name: string, signal?: AbortSignal): Promise<string> {
  const answer = await fetch(address, { signal });
  if (!answer.ok) throw new Error();
  const file = await answer.blob();
  if (file.type.startsWith('text/html')) throw new Error();
  const link = document.createElement('a');
  link.href = URL.createObjectURL(file);
  // The computer needs the ending ".pdf" to know what opens the file.
  link.download = file.type === 'application/pdf' && !/\.pdf$/i.test(name) ? `${name}.pdf` : name;
  link.click();
  // The browser reads the file a moment after the click, so its address must stay valid for a while.
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000);
  return name;
}

/** Browsers need nothing here: a downloaded file is already among the person's own files. */
export const share: ((uri: string, mimeType?: string) => Promise<void>) | undefined = undefined;
