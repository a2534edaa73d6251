/*
 * Lets a teacher pick a colleague and give a reason, then sends both as a request to exchange one
 * class period. The two values live in one form, which the picker and the text field change. A
 * press on the button runs `exchange`, which stops without a teacher and otherwise passes the
 * request to `deliver` together with a check of the period's present state on the server.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { GET_MY_CLASS_PERIOD_ATTENDANCE_TODAY, REQUEST_CLASS_PERIOD_EXCHANGE } from '@/api/teacher';
import { periodId, periodKey } from '@/common/PeriodCard';
import { type FoundTeacher, TeacherPickerModal } from '@/common/people/TeacherPickerModal';
import { useForm } from '@/core/form';
import { useSend } from '@/data/send';
import { asKept, useServer } from '@/data/server';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { tell } from '@/ui/dialogs';
import { Field } from '@/ui/Field';
import { Colors, Deep, Radius, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import type { ClassPeriod } from './periods';

type ProxyFormProps = { day: string; period: ClassPeriod; onDone: () => void };

/** The form in which a teacher asks a colleague to teach a period. */
export function ProxyForm({ day, period, onDone }: ProxyFormProps) {
  // The key is used twice: its values, joined by spaces, name the form, and its fields are spread
  // into the request's input. A change to `periodKey` therefore affects both.
  const key = periodKey(day, period);
  const { form, change, typed, kept, begin, deliver } = useForm(`proxy for ${Object.values(key).join(' ')}`, {
    teacher: undefined as FoundTeacher | undefined,
    reason: '',
  });
  const { teacher, reason } = form;
  const [choosing, setChoosing] = useState(false);
  const server = useServer();
  const [send] = useSend(REQUEST_CLASS_PERIOD_EXCHANGE, {
    done: ['Proxy Teacher', 'The request has been sent.'],
    refused: ['Error', 'Failed to set proxy teacher.'],
  });

  async function exchange() {
    // An id of spaces trims to an empty string and counts as no teacher, so a blank id never
    // reaches the request.
    const toTeacherId = teacher?.personalInfoId?.trim();
    if (!toTeacherId) {
      tell('Proxy teacher required', 'Choose a teacher to cover this class.');
      return;
    }
    /** Whether the request may be sent. It may replace a pending request, but not a decision that this teacher hasn't seen yet. */
    async function unchanged() {
      const { getMyClassPeriodAttendanceToday: today } = await server(GET_MY_CLASS_PERIOD_ATTENDANCE_TODAY, {
        date: day,
      });
      // If the period is no longer in today's answer, `now` is undefined and the check fails.
      const now = today.periods?.find((one) => periodId(one) === periodId(period));
      // This `toTeacherId` hides the outer one. It is the teacher in the stored exchange, not the
      // one just picked.
      const { status, toTeacherId } = now?.exchange ?? {};
      // A pending exchange passes whoever it names. With any other status, the stored teacher must
      // still be the one in `period`, as it was when the form got it.
      return now && (status === 'pending' || asKept(toTeacherId) === asKept(period.exchange?.toTeacherId));
    }
    await deliver(send({ input: { ...key, toTeacherId, reason } }, { unchanged, begin }), onDone);
  }
  return (
    <View style={{ gap: Spacing.sm }}>
      {kept}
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
        color={Colors.primary}
        {...typed('reason')}
      />
      <Button label="Set Proxy Teacher" busyLabel="Sending…" color={Deep.violet} onPress={exchange} />
      <TeacherPickerModal
        visible={choosing}
        excludeTeacherId={period.scheduledTeacherId}
        onClose={() => setChoosing(false)}
        onSelect={(one) => {
          change({ teacher: one });
          setChoosing(false);
        }}
      />
    </View>
  );
}
