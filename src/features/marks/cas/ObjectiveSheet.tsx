import { View } from 'react-native';
import type { VariablesOf } from '@/api/graphql';
import { useForm } from '@/core/form';
import { useEdit } from '@/data/edit';
import type { Outcome } from '@/data/send';
import { useSendOnce } from '@/data/sendOnce';
import { Button, CancelButton } from '@/ui/Button';
import { Line } from '@/ui/Card';
import { tell } from '@/ui/dialogs';
import { Field } from '@/ui/Field';
import { Sheet } from '@/ui/Sheet';
import { Spacing } from '@/ui/tokens';
import { GET_THEMES_QUERY } from '../documents';
import { compareWithSent, type Level, levels, spoken, textOf } from './objectives';

/** What the sheet is for: correcting a theme, KLO or elaboration, or adding a new one. */
export type Target = {
  level: Level;
  /** The id of the objective that is corrected. A new one has none yet. */
  id?: string;
  /** The text before the correction. */
  text?: string;
  /** The ids of what a new objective belongs to, such as the `themeId` for a KLO. */
  parent?: object;
};

/** The class, section and subject that the objectives belong to. */
export type Room = VariablesOf<typeof GET_THEMES_QUERY>['input'];

type ObjectiveSheetProps = {
  target: Target;
  room: Room;
  onClose: () => void;
};

/** Asks for the text of an objective, and sends it. */
export function ObjectiveSheet({ target, room, onClose }: ObjectiveSheetProps) {
  const { level, id, parent } = target;
  const { name, label, placeholder, create, update, ...fields } = levels[level];
  const place = id ?? `of ${Object.values(parent ?? {}).join()}`;
  const { form, typed, kept, cancel, sending, begin, isOut, deliver } = useForm(`${level} ${place}`, {
    text: target.text ?? '',
  });
  const words: Outcome = {
    done: ['Success', `${name} ${id ? 'updated' : 'created'} successfully`, 'always'],
    refused: ['Error', `Failed to save ${spoken(level)}`],
  };
  const [correct] = useEdit(
    update,
    (sent: { text: string }) => ({ input: { [fields.id]: id, [fields.text]: sent.text } }),
    words,
    {
      async read(_, server) {
        const { getThemes: answer } = await server(GET_THEMES_QUERY, { input: room });
        if (!answer.themes) throw new Error();
        const now = textOf(level, answer.themes, id ?? '');
        return now === undefined ? null : { text: now };
      },
      asSent: (row: { text: string }) => row,
    },
  );
  const [add] = useSendOnce(create, words, {
    to: () => parent,
    says: ({ input }) => String((input as Record<string, unknown>)[fields.text]),
    async find({ input }, server) {
      const { getThemes: answer } = await server(GET_THEMES_QUERY, { input: room });
      return answer.themes && compareWithSent(level, answer.themes, input);
    },
  });

  async function save() {
    const written = form.text.trim();
    if (!written) return tell('Error', 'Please fill all required fields');
    const isSaved = id
      ? correct({ text: target.text ?? '' }, { text: written }, { begin })
      : add({ input: { ...parent, [fields.text]: written } }, { begin });
    await deliver<unknown>(isSaved, onClose);
  }
  return (
    <Sheet open title={`${id ? 'Edit' : 'Add'} ${name}`} onClose={onClose} closeOnBackdrop={false}>
      <View style={{ gap: Spacing.base, paddingHorizontal: Spacing.base }}>
        {kept}
        <Field
          label={label}
          placeholder={placeholder}
          multiline={level !== 'theme'}
          numberOfLines={level === 'theme' ? undefined : 4}
          {...typed('text')}
        />
        <Line>
          <CancelButton disabled={isOut} onPress={() => cancel(onClose)} />
          <Button label="Save" busy={sending} onPress={save} style={{ flex: 1 }} />
        </Line>
      </View>
    </Sheet>
  );
}
