import { printToFileAsync } from 'expo-print';
import { isAvailableAsync, shareAsync } from 'expo-sharing';

/** Prints a page to a PDF file and offers it in the phone's sheet for sharing and saving. Ends when the sheet is closed. */
export async function sharePdf(html: string, title: string) {
  const { uri } = await printToFileAsync({ html });
  if (!(await isAvailableAsync())) throw new Error('PDF sharing is not available on this device');
  await shareAsync(uri, { mimeType: 'application/pdf', UTI: 'com.adobe.pdf', dialogTitle: title });
}
