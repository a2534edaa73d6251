import { View } from 'react-native';
import { Line } from '@/ui/Card';
import { Press } from '@/ui/Press';
import { Colors, Deep } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { type Draft, useDraft } from './register';

type DraftLineProps = {
  register: Draft;
  /** The texts that are typed in addition to the marks. */
  texts?: Draft;
  /** Whether the server has this register. */
  taken: boolean | 'partly';
  /** The text while the server doesn't have this register. */
  none?: string;
  /** Why the register can't be saved now, such as a row without a mark. */
  obstacle?: string;
  /** A button that marks everybody, offered until each row has a mark. */
  start?: { label: string; onPress: () => void };
};

const SAVED = 'Saved';

/**
 * A line over the rows. It says whether anything is unsaved, and offers to bring back the marks of somebody who has left the
 * register without saving.
 */
export function DraftLine({ register, texts, taken, none = 'Not taken yet', obstacle, start }: DraftLineProps) {
  const marks = useDraft(register);
  const typed = useDraft(texts ?? register);
  const left = marks.left + (texts ? typed.left : 0);
  const unsaved = marks.unsaved + typed.unsaved > 0;
  const state = marks.isSaved || taken;
  function bringBack() {
    register.bringBack();
    texts?.bringBack();
  }
  const offer = left ? { label: 'Bring back', onPress: bringBack } : marks.unmarked ? start : undefined;
  const lines = [
    obstacle ?? (unsaved || state === 'partly' ? 'Not saved yet' : state ? SAVED : left ? undefined : none),
    left ? `${left} ${left === 1 ? 'change was' : 'changes were'} left unsaved` : undefined,
  ];
  return (
    <Line gap="md" style={{ minHeight: 44 }}>
      <View role="status" aria-live="polite" style={{ flexShrink: 1 }}>
        {lines.map((line) =>
          line ? (
            <Words
              key={line}
              size="sm"
              strong
              quiet
              color={line !== SAVED && (unsaved || left || obstacle) ? Deep.amber : undefined}
            >
              {line}
            </Words>
          ) : null,
        )}
      </View>
      {offer ? (
        <Press role="button" onPress={offer.onPress} style={{ minHeight: 44, justifyContent: 'center' }}>
          <Words size="sm" strong color={Colors.primary}>
            {offer.label}
          </Words>
        </Press>
      ) : null}
    </Line>
  );
}
