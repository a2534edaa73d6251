import { Alert } from 'react-native';

export type Choice = { text: string; style?: 'cancel' | 'destructive' };

/** Shows the phone's own alert and answers with the number of the pressed button, -1 when it was left by the back button. */
export const systemAlert = (title: string, text: string | undefined, choices: Choice[]): Promise<number> | undefined =>
  new Promise((answer) =>
    Alert.alert(
      title,
      text,
      choices.map((choice, at) => ({ ...choice, onPress: () => answer(at) })),
      { cancelable: true, onDismiss: () => answer(-1) },
    ),
  );
