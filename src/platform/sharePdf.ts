import { File, Paths } from 'expo-file-system';
import { printToFileAsync } from 'expo-print';
import { isAvailableAsync, shareAsync } from 'expo-sharing';

/** A4 across, in points. The page's own rule for its size counts only in browsers. */
const PAPER = { width: 842, height: 595 };

/** Prints a page to a PDF file and offers it under its name in the phone's sheet for sharing and saving. Ends when the sheet is closed. */
export async function sharePdf(html: string, name: string, _signInEnds: Promise<void>) {
  const { uri } = await printToFileAsync({ html, ...PAPER });
  if (!(await isAvailableAsync())) throw new Error('PDF sharing is not available on this device');
  const file = new File(uri);
  // Whoever gets it sees the name of the file, not the sheet's title.
  await file.move(new File(Paths.cache, name), { overwrite: true });
  await shareAsync(file.uri, { mimeType: 'application/pdf', UTI: 'com.adobe.pdf', dialogTitle: `Download ${name}` });
}
