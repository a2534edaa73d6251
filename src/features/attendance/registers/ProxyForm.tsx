import { useState } from 'react';
import { Pressable, Text, TextInput, View } from 'react-native';
import { REQUEST_CLASS_PERIOD_EXCHANGE } from '@/api/teacher';
import { type FoundTeacher, TeacherPickerModal } from '@/shell/TeacherPickerModal';
import { Button } from '@/ui/Button';
import { useSend } from '@/ui/data';
import { tell } from '@/ui/dialogs';
import { Colors, FontSize, Radius, Spacing } from '@/ui/tokens';
import type { periodKey } from './periods';

type ProxyFormProps = {
  /** What was chosen and typed stays while it is closed. */
  open: boolean;
  period: ReturnType<typeof periodKey>;
  scheduledTeacherId: string | null | undefined;
  onDone: () => void;
};

/** Asks another teacher to take a period. */
export function ProxyForm({ open, period, scheduledTeacherId, onDone }: ProxyFormProps) {
  const [teacher, setTeacher] = useState<FoundTeacher>();
  const [reason, setReason] = useState('');
  const [choosing, setChoosing] = useState(false);
  const [send] = useSend(REQUEST_CLASS_PERIOD_EXCHANGE, {
    done: ['Proxy Teacher'],
    refused: ['Error'],
    failed: ['Error', 'Failed to set proxy teacher.'],
  });

  async function exchange() {
    const toTeacherId = teacher?.personalInfoId?.trim();
    if (!toTeacherId) {
      tell('Proxy teacher required', 'Choose a teacher to cover this class.');
      return;
    }
    if (!(await send({ input: { ...period, toTeacherId, reason } }))) return;
    setTeacher(undefined);
    setReason('');
    onDone();
  }
  if (!open) return null;
  return (
    <View style={{ gap: Spacing.sm }}>
      <Pressable role="button" onPress={() => setChoosing(true)} style={{ ...field, justifyContent: 'center' }}>
        <Text style={{ fontSize: FontSize.md, color: teacher ? Colors.text : Colors.textSecondary }}>
          {teacher?.fullName || 'Choose proxy teacher'}
        </Text>
      </Pressable>
      <TextInput
        aria-label="Reason for proxy (optional)"
        placeholder="Reason for proxy (optional)"
        placeholderTextColor={Colors.textSecondary}
        value={reason}
        onChangeText={setReason}
        style={field}
      />
      <Button label="Set Proxy Teacher" busyLabel="Sending…" color="#6D28D9" onPress={exchange} />
      <TeacherPickerModal
        visible={choosing}
        excludeTeacherId={scheduledTeacherId}
        onClose={() => setChoosing(false)}
        onSelect={(one) => {
          setTeacher(one);
          setChoosing(false);
        }}
      />
    </View>
  );
}

const field = {
  minHeight: 48,
  paddingHorizontal: Spacing.md,
  borderWidth: 1,
  borderColor: Colors.border,
  borderRadius: Radius.md,
  backgroundColor: Colors.surface,
  fontSize: FontSize.md,
  color: Colors.text,
} as const;
