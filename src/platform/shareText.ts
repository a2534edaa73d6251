import { Share } from 'react-native';

/** Offers a text to the phone's other apps. False, since it never copies the text instead, as some browsers do. */
export async function shareText(title: string, message: string): Promise<boolean> {
  await Share.share({ title, message }, { dialogTitle: title });
  return false;
}
