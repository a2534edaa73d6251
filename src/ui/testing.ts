import { type OpenDialog, useDialogs } from './dialogs';

/** What the app's dialogs have said since `onDialog` was called, each as "title: text". */
export const said: string[] = [];
export const titles = () => said.map((words) => words.split(':')[0]);

let end = () => {};

/** Plays the person in front of the app's dialogs: `react` gets each new dialog, and may answer it at once or later. */
export function onDialog(react: (question: OpenDialog) => unknown = () => {}) {
  end();
  said.length = 0;
  useDialogs.setState({ open: [] });
  end = useDialogs.subscribe(({ open }, before) => {
    const question = open.at(-1);
    if (!question || open.length <= before.open.length) return;
    said.push([question.title, question.text].filter(Boolean).join(': '));
    react(question);
  });
}

/** Answers a dialog with its last button, which is the one that agrees. */
export const agree = ({ choices, answer }: OpenDialog) => answer(choices.length - 1);
