import { Share } from 'react-native';

/** Offers a text to the phone's other apps. True where it was copied instead. */
export async function shareText(title: string, message: string): Promise<boolean> {
  await Share.share({ title, message }, { dialogTitle: title });
  return false;
}
