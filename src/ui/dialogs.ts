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

/** What waits to be read or answered, oldest first. It outlives a pause, which an alert of the phone's own does not. */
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

/** Says something that must be read; ends when the person has closed it. */
export const tell = async (title: string, text?: string, button = 'OK') => {
  await show(title, text, [{ text: button }]);
};

/** Asks back before something happens that can't be undone. True only when `yes` was pressed. */
export const confirm = async (title: string, text: string, yes: string, { no = 'Cancel', destructive = false } = {}) =>
  (await show(title, text, [
    { text: no, style: 'cancel' },
    { text: yes, style: destructive ? 'destructive' : undefined },
  ])) === 1;

/** Offers several ways on, and gives the text of the pressed button; nothing when the dialog was left by the back button. */
export const choose = async <Button extends string>(
  title: string,
  text: string | undefined,
  buttons: readonly Button[],
) =>
  buttons[
    await show(
      title,
      text,
      buttons.map((button) => ({ text: button })),
    )
  ];

/** Leaves all of them, as the back button does: whom they were for has gone. */
export const leaveDialogs = () => {
  for (const { answer } of useDialogs.getState().open) answer(-1);
};
