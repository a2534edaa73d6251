import { useState } from 'react';
import { View } from 'react-native';
import { GET_CLASS_PERIOD_ATTENDANCE_ROSTER, REQUEST_CLASS_PERIOD_EXCHANGE } from '@/api/teacher';
import type { periodKey } from '@/common/PeriodCard';
import { type FoundTeacher, TeacherPickerModal } from '@/common/people/TeacherPickerModal';
import { useForm } from '@/core/form';
import { useSendOnce } from '@/data/sendOnce';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { tell } from '@/ui/dialogs';
import { Field } from '@/ui/Field';
import { Deep, Radius, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';

type ProxyFormProps = {
  period: ReturnType<typeof periodKey>;
  scheduledTeacherId: string | null | undefined;
  onDone: () => void;
};

/** Asks another teacher to take a period. What was chosen and typed stays while it is closed. */
export function ProxyForm({ period, scheduledTeacherId, onDone }: ProxyFormProps) {
  const { form, change, typed, deliver } = useForm(
    `proxy for ${Object.values(period).join(' ')}`,
    () => ({ teacher: undefined as FoundTeacher | undefined, reason: '' }),
    { stays: true },
  );
  const { teacher, reason } = form;
  const [choosing, setChoosing] = useState(false);
  const [send] = useSendOnce(
    REQUEST_CLASS_PERIOD_EXCHANGE,
    { done: ['Proxy Teacher', 'The request has been sent.'], refused: ['Error', 'Failed to set proxy teacher.'] },
    {
      async find(_, server) {
        const { getClassPeriodAttendanceRoster: now } = await server(GET_CLASS_PERIOD_ATTENDANCE_ROSTER, {
          input: period,
        });
        const { exchangeId, toTeacherName } = now?.period?.exchange ?? {};
        return now?.period && [`${exchangeId} ${toTeacherName}`];
      },
    },
  );

  async function exchange() {
    const toTeacherId = teacher?.personalInfoId?.trim();
    if (!toTeacherId) {
      tell('Proxy teacher required', 'Choose a teacher to cover this class.');
      return;
    }
    if (await deliver(send({ input: { ...period, toTeacherId, reason } }))) onDone();
  }
  return (
    <View style={{ gap: Spacing.sm }}>
      <Card
        framed
        onPress={() => setChoosing(true)}
        style={{
          minHeight: 48,
          justifyContent: 'center',
          padding: 0,
          paddingHorizontal: Spacing.md,
          borderRadius: Radius.md,
        }}
      >
        <Words size="md" quiet={!teacher}>
          {teacher?.fullName || 'Choose proxy teacher'}
        </Words>
      </Card>
      <Field
        label="Reason for proxy (optional)"
        labelled={false}
        placeholder="Reason for proxy (optional)"
        {...typed('reason')}
      />
      <Button label="Set Proxy Teacher" busyLabel="Sending…" color={Deep.violet} onPress={exchange} />
      <TeacherPickerModal
        visible={choosing}
        excludeTeacherId={scheduledTeacherId}
        onClose={() => setChoosing(false)}
        onSelect={(one) => {
          change({ teacher: one });
          setChoosing(false);
        }}
      />
    </View>
  );
}
