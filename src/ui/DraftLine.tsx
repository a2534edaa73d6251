import { Pressable } from 'react-native';
import { Line } from './Card';
import { type Draft, useDraft } from './register';
import { Colors } from './tokens';
import { Words } from './Words';

type DraftLineProps = {
  register: Draft;
  /** What is typed beside the marks. */
  texts?: Draft;
  /** Whether the server has this register. */
  taken: boolean | 'partly';
  /** What stands there while it has not. */
  none?: string;
  /** A quick beginning, offered until something has been marked. */
  start?: { label: string; onPress: () => void };
};

/** Says over the rows whether anything is unsaved, and brings back what was left behind by leaving the register without a save. */
export function DraftLine({ register, texts, taken, none = 'Not taken yet', start }: DraftLineProps) {
  const marks = useDraft(register);
  const typed = useDraft(texts ?? register);
  const left = marks.left + (texts ? typed.left : 0);
  const unsaved = marks.unsaved + typed.unsaved;
  const state = marks.isSaved || taken;
  function bringBack() {
    register.bringBack();
    texts?.bringBack();
  }
  const offer = left ? { label: 'Bring back', onPress: bringBack } : unsaved || state ? undefined : start;
  return (
    <Line gap="md" style={{ minHeight: 44 }}>
      <Words role="status" aria-live="polite" size="sm" strong quiet color={unsaved || left ? '#B45309' : undefined}>
        {left
          ? `${left} ${left === 1 ? 'change was' : 'changes were'} left unsaved`
          : unsaved || state === 'partly'
            ? 'Not saved yet'
            : state
              ? 'Saved'
              : none}
      </Words>
      {offer ? (
        <Pressable role="button" onPress={offer.onPress} style={{ minHeight: 44, justifyContent: 'center' }}>
          <Words size="sm" strong color={Colors.primary}>
            {offer.label}
          </Words>
        </Pressable>
      ) : null}
    </Line>
  );
}
