import { Share } from 'react-native';

/** Offers a text to the phone's other apps. Always gives false: true means that a browser has copied the text instead. */
export async function shareText(title: string, message: string): Promise<boolean> {
  await Share.share({ title, message }, { dialogTitle: title });
  return false;
}
