import { View } from 'react-native';
import { useSend } from '@/data/send';
import { chosenButton } from '@/platform/heard';
import { Press } from '@/ui/Press';
import { capitalised } from '@/ui/text';
import { Colors, inkOf, Radius, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { presence } from '../colors';
import { UPDATE_ADMIN_STUDENT_ATTENDANCE } from '../documents';
import { updated } from './updated';

const MARKS = ['present', 'absent', 'late'] as const;

/** A student's mark for a day, as it is sent. `attendanceId` is empty if the school has none for that day yet. */
export type Entry = { attendanceId: string; studentId: string; date: string; status: string };

type MarkButtonsProps = {
  /** The name of the student, for screen readers. */
  name: string;
  entry: Omit<Entry, 'status'>;
  status?: string | null;
  disabled: boolean;
  /** Whether a mark is being sent. The list keeps this state, since a row loses its own when it is scrolled away. */
  saving: boolean;
  onSaving: (saving: boolean) => void;
  /** Reloads the list after a press; `saved` is the mark if it was stored. Until this has ended, the student can't be marked again. */
  onSent: (saved?: Entry) => Promise<unknown>;
  /** Asks the school whether the student still has the shown mark. */
  unchanged: () => Promise<unknown>;
};

/** Marks one student; each press is saved at once. */
export function MarkButtons({ name, entry, status, disabled, saving, onSaving, onSent, unchanged }: MarkButtonsProps) {
  const [send] = useSend(UPDATE_ADMIN_STUDENT_ATTENDANCE, updated);
  async function mark(word: string) {
    const next = { ...entry, status: word };
    onSaving(true);
    const saved = await send({ input: JSON.stringify(next) }, { refresh: 'none', unchanged });
    await onSent(saved ? next : undefined);
    onSaving(false);
  }
  return (
    <View style={{ flexDirection: 'row', gap: Spacing.sm }}>
      {MARKS.map((word) => (
        <Press
          key={word}
          role="button"
          aria-label={`${capitalised(word)}: ${name}`}
          {...chosenButton(status === word)}
          aria-busy={saving}
          disabled={disabled || saving}
          onPress={() => void mark(word)}
          style={({ pressed }) => ({
            flex: 1,
            minHeight: 44,
            alignItems: 'center',
            justifyContent: 'center',
            borderWidth: 1,
            borderColor: presence[word],
            borderRadius: Radius.md,
            backgroundColor: status === word ? '#111827' : Colors.surface,
            opacity: disabled || saving || pressed ? 0.6 : 1,
          })}
        >
          <Words strong color={status === word ? Colors.textOnPrimary : inkOf(presence[word])}>
            {saving ? 'Saving' : capitalised(word)}
          </Words>
        </Press>
      ))}
    </View>
  );
}
