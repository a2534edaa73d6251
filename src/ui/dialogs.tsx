import { Modal, View } from 'react-native';
import { create } from 'zustand';
import { type Choice, systemAlert } from '@/platform/alert';
import { Button } from './Button';
import { Colors, Radius, Shadow, Spacing, Tones } from './tokens';
import { Words } from './Words';

type Question = { title: string; text?: string; choices: Choice[]; answer: (at: number) => void };

// The last one stands in front; the others wait behind it.
const useDialogs = create<{ open: Question[] }>()(() => ({ open: [] }));

function show(title: string, text: string | undefined, choices: Choice[]) {
  return (
    systemAlert(title, text, choices) ??
    new Promise<number>((done) => {
      const question: Question = {
        title,
        text,
        choices,
        answer: (at) => {
          useDialogs.setState(({ open }) => ({ open: open.filter((one) => one !== question) }));
          done(at);
        },
      };
      useDialogs.setState(({ open }) => ({ open: [...open, question] }));
    })
  );
}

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

/** Draws the dialogs where the system has none. */
export function DialogHost() {
  const question = useDialogs((state) => state.open.at(-1));
  if (!question) return null;
  const { title, text, choices, answer } = question;
  return (
    <Modal visible transparent animationType="fade" onRequestClose={() => answer(-1)}>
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
            <Words quiet style={{ lineHeight: 20 }}>
              {text}
            </Words>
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
