import { useState } from 'react';
import { View } from 'react-native';
import { Button } from '@/ui/Button';
import { Line } from '@/ui/Card';
import { useSend } from '@/ui/data';
import { tell } from '@/ui/dialogs';
import { Field } from '@/ui/Field';
import { Sheet } from '@/ui/Sheet';
import { Spacing } from '@/ui/tokens';
import { GREEN } from '../MarksGrid';
import { type Level, levels, spoken } from './objectives';

/** A theme, KLO or elaboration to change, or the place of a new one. */
export type Target = {
  level: Level;
  /** Of an existing one, with its text. */
  id?: string;
  text?: string;
  /** What a new one belongs to. */
  parent?: object;
};

/** Asks for the text of an objective, and sends it. */
export function ObjectiveSheet({ target, onClose }: { target: Target; onClose: () => void }) {
  const { level, id, parent } = target;
  const { name, label, placeholder, create, update, ...fields } = levels[level];
  const [text, setText] = useState(target.text ?? '');
  const [send, sending] = useSend(id ? update : create, {
    done: ['Success', `${name} ${id ? 'updated' : 'created'} successfully`, 'always'],
    refused: ['Error', `Failed to save ${spoken(level)}`],
  });

  async function save() {
    const written = text.trim();
    if (!written) return tell('Error', 'Please fill all required fields');
    if (await send({ input: { ...(id ? { [fields.id]: id } : parent), [fields.text]: written } })) onClose();
  }
  return (
    <Sheet open title={`${id ? 'Edit' : 'Add'} ${name}`} onClose={onClose}>
      <View style={{ gap: Spacing.base, paddingHorizontal: Spacing.base }}>
        <Field
          label={label}
          placeholder={placeholder}
          multiline={level !== 'theme'}
          numberOfLines={level === 'theme' ? undefined : 4}
          color={GREEN}
          value={text}
          onChangeText={setText}
        />
        <Line>
          <Button label="Cancel" look="outlined" color={GREEN} onPress={onClose} style={{ flex: 1 }} />
          <Button label="Save" color={GREEN} busy={sending} onPress={save} style={{ flex: 1 }} />
        </Line>
      </View>
    </Sheet>
  );
}
