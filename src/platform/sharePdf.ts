import { File, Paths } from 'expo-file-system';
import { printToFileAsync } from 'expo-print';
import { isAvailableAsync, shareAsync } from 'expo-sharing';

/** The size of A4 in landscape format, in points. Phones ignore the paper size in the page's own styles. */
const PAPER = { width: 842, height: 595 };

/** Makes a PDF of a page and offers it in the phone's sheet for sharing and saving. Ends when the sheet is closed. */
export async function sharePdf(html: string, name: string, _signInEnds: Promise<void>) {
  const { uri } = await printToFileAsync({ html, ...PAPER });
  if (!(await isAvailableAsync())) throw new Error('PDF sharing is not available on this device');
  const file = new File(uri);
  // The person who receives the file sees its name, not the title of the sheet.
  await file.move(new File(Paths.cache, name), { overwrite: true });
  await shareAsync(file.uri, { mimeType: 'application/pdf', UTI: 'com.adobe.pdf', dialogTitle: `Download ${name}` });
}
