import { create } from 'zustand';

type Choice = { text: string; style?: 'cancel' | 'destructive' };
/** `answer` takes the number of the pressed button, -1 when the person went back. */
export type OpenDialog = {
  number: number;
  title: string;
  text?: string;
  choices: Choice[];
  answer: (at: number) => void;
};

/** The open dialogs, oldest first. They are still there when somebody comes back to the app, which Android's own alerts are not. */
export const useDialogs = create<{ open: OpenDialog[] }>()(() => ({ open: [] }));
let asked = 0;

const show = (title: string, text: string | undefined, choices: Choice[]) =>
  new Promise<number>((done) => {
    const number = ++asked;
    const answer = (at: number) => {
      useDialogs.setState(({ open }) => ({ open: open.filter((one) => one.number !== number) }));
      done(at);
    };
    useDialogs.setState(({ open }) => ({ open: [...open, { number, title, text, choices, answer }] }));
  });

/** Shows a message that must be read. Ends when the person has closed it. */
export const tell = async (title: string, text?: string, button = 'OK') => {
  await show(title, text, [{ text: button }]);
};

/** Asks whether to go on, such as before something that can't be undone. True only when the button `yes` was pressed. */
export const confirm = async (title: string, text: string, yes: string, { no = 'Cancel', destructive = false } = {}) =>
  (await show(title, text, [
    { text: no, style: 'cancel' },
    { text: yes, style: destructive ? 'destructive' : undefined },
  ])) === 1;

/** Offers several buttons and gives the text of the pressed one. Undefined when the person went back instead. */
export async function choose<Button extends string>(
  title: string,
  text: string | undefined,
  buttons: readonly Button[],
) {
  const choices = buttons.map((button) => ({ text: button }));
  return buttons[await show(title, text, choices)];
}

/** Closes all dialogs as the back button does, since the person that they were for has signed out. */
export const leaveDialogs = () => {
  for (const { answer } of useDialogs.getState().open) answer(-1);
};
