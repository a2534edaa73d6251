import { useState } from 'react';
import { View } from 'react-native';
import type { VariablesOf } from '@/api/graphql';
import { Button } from '@/ui/Button';
import { Line } from '@/ui/Card';
import { type Outcome, useSend } from '@/ui/data';
import { tell } from '@/ui/dialogs';
import { Field } from '@/ui/Field';
import { Sheet } from '@/ui/Sheet';
import { useSendOnce } from '@/ui/sendOnce';
import { Spacing } from '@/ui/tokens';
import { TEACHER_GREEN } from '../colors';
import { GET_THEMES_QUERY } from '../documents';
import { idsOf, type Level, levels, spoken } from './objectives';

/** A theme, KLO or elaboration to change, or the place of a new one. */
export type Target = {
  level: Level;
  /** Of an existing one, with its text. */
  id?: string;
  text?: string;
  /** What a new one belongs to. */
  parent?: object;
};

type ObjectiveSheetProps = {
  target: Target;
  /** Whose objectives these are. */
  room: VariablesOf<typeof GET_THEMES_QUERY>['input'];
  onClose: () => void;
};

/** Asks for the text of an objective, and sends it. */
export function ObjectiveSheet({ target, room, onClose }: ObjectiveSheetProps) {
  const { level, id, parent } = target;
  const { name, label, placeholder, create, update, ...fields } = levels[level];
  const [text, setText] = useState(target.text ?? '');
  const words: Outcome = {
    done: ['Success', `${name} ${id ? 'updated' : 'created'} successfully`, 'always'],
    refused: ['Error', `Failed to save ${spoken(level)}`],
  };
  const [correct, correcting] = useSend(update, words);
  const [add, adding] = useSendOnce(create, words, {
    async find({ input }, server) {
      const { getThemes: answer } = await server(GET_THEMES_QUERY, { input: room });
      return answer?.themes && idsOf(level, answer.themes, input);
    },
  });

  async function save() {
    const written = text.trim();
    if (!written) return tell('Error', 'Please fill all required fields');
    const input = { ...(id ? { [fields.id]: id } : parent), [fields.text]: written };
    if (await (id ? correct : add)({ input })) onClose();
  }
  return (
    <Sheet open title={`${id ? 'Edit' : 'Add'} ${name}`} onClose={onClose}>
      <View style={{ gap: Spacing.base, paddingHorizontal: Spacing.base }}>
        <Field
          label={label}
          placeholder={placeholder}
          multiline={level !== 'theme'}
          numberOfLines={level === 'theme' ? undefined : 4}
          color={TEACHER_GREEN}
          value={text}
          onChangeText={setText}
        />
        <Line>
          <Button label="Cancel" look="outlined" color={TEACHER_GREEN} onPress={onClose} style={{ flex: 1 }} />
          <Button label="Save" color={TEACHER_GREEN} busy={correcting || adding} onPress={save} style={{ flex: 1 }} />
        </Line>
      </View>
    </Sheet>
  );
}
