import { Modal, ScrollView, View } from 'react-native';
import { create } from 'zustand';
import { useBack } from '@/platform/useBack';
import { Button } from './Button';
import { Colors, Radius, Shadow, Spacing, Tones } from './tokens';
import { Words } from './Words';

type Choice = { text: string; style?: 'cancel' | 'destructive' };
/** `answer` takes the number of the pressed button, -1 when the person went back. */
export type Question = {
  number: number;
  title: string;
  text?: string;
  choices: Choice[];
  answer: (at: number) => void;
};

/** What waits to be read or answered, oldest first. It outlives a pause, which an alert of the phone's own does not. */
export const useDialogs = create<{ open: Question[] }>()(() => ({ open: [] }));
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
export const ask = async (title: string, text: string, yes: string, { no = 'Cancel', destructive = false } = {}) =>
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

/** Draws one dialog at a time. Each has a window of its own, so that it rises over whatever has opened since the last. */
export function DialogHost() {
  const question = useDialogs((state) => state.open[0]);
  return question ? <Dialog key={question.number} {...question} /> : null;
}

function Dialog({ title, text, choices, answer }: Question) {
  const leave = () => answer(-1);
  useBack(leave);
  return (
    <Modal aria-label={title} transparent animationType="fade" statusBarTranslucent onRequestClose={leave}>
      <View
        style={{
          flex: 1,
          alignItems: 'center',
          justifyContent: 'center',
          padding: Spacing.xl,
          backgroundColor: Colors.overlay,
        }}
      >
        <View
          role="alertdialog"
          aria-modal
          aria-label={title}
          style={{
            ...Shadow.lg,
            width: '100%',
            maxWidth: 400,
            maxHeight: '100%',
            gap: Spacing.md,
            padding: Spacing.xl,
            borderRadius: Radius.lg,
            backgroundColor: Colors.surface,
          }}
        >
          <Words heading size="lg" bold>
            {title}
          </Words>
          {text ? (
            <ScrollView style={{ flexGrow: 0 }}>
              <Words quiet style={{ lineHeight: 20 }}>
                {text}
              </Words>
            </ScrollView>
          ) : null}
          <View style={{ flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', gap: Spacing.sm }}>
            {choices.map((choice, at) => (
              <Button
                key={choice.text}
                label={choice.text}
                look={choice.style === 'cancel' ? 'plain' : 'filled'}
                color={choice.style === 'destructive' ? Tones.red.icon : Colors.primary}
                onPress={() => answer(at)}
              />
            ))}
          </View>
        </View>
      </View>
    </Modal>
  );
}
