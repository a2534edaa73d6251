import { Pressable, Text, View } from 'react-native';
import { type Draft, useDraft } from '@/ui/register';
import { Colors, FontSize, FontWeight, Spacing } from '@/ui/tokens';

type DraftLineProps = {
  register: Draft;
  /** What is typed beside the marks. */
  texts?: Draft;
  /** Whether the server has this register. */
  taken: boolean | 'partly';
};

/** Says over the rows whether anything is unsaved, and brings back what was left behind by leaving the register without a save. */
export function DraftLine({ register, texts, taken }: DraftLineProps) {
  const marks = useDraft(register);
  const typed = useDraft(texts ?? register);
  const left = marks.left + (texts ? typed.left : 0);
  const unsaved = marks.unsaved + typed.unsaved;
  const text = { fontSize: FontSize.sm, fontWeight: FontWeight.semibold };
  const state = marks.isSaved || taken;
  function bringBack() {
    register.bringBack();
    texts?.bringBack();
  }
  return (
    <View
      role="status"
      aria-live="polite"
      style={{ minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: Spacing.md }}
    >
      <Text style={{ ...text, color: unsaved || left ? '#B45309' : Colors.textSecondary }}>
        {left
          ? `${left} ${left === 1 ? 'change was' : 'changes were'} left unsaved`
          : unsaved || state === 'partly'
            ? 'Not saved yet'
            : state
              ? 'Saved'
              : 'Not taken yet'}
      </Text>
      {left ? (
        <Pressable role="button" onPress={bringBack} style={{ minHeight: 44, justifyContent: 'center' }}>
          <Text style={{ ...text, color: Colors.primary }}>Bring back</Text>
        </Pressable>
      ) : null}
    </View>
  );
}
