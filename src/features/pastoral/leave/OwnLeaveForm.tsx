import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useForm } from '@/core/form';
import { tell } from '@/ui/dialogs';
import { appColors, ScreenColors } from '@/ui/palette';
import { Radius } from '@/ui/tokens';
import { GET_OWN_LEAVE_NOTES } from '../documents';
import { EMPTY_LEAVE, LeaveForm, LeaveSheet } from './LeaveForm';
import { useSendLeave } from './useSendLeave';

type Sent = { onSent?: () => unknown };

/** The form for the leave of the signed-in person. A button in the header above the list opens it. */
export function OwnLeaveSheet({ onSent }: Sent) {
  const { top } = useSafeAreaInsets();
  return (
    <LeaveSheet style={{ ...hanging, paddingTop: top }}>
      <ScreenColors value={appColors}>
        <TeacherLeaveForm onSent={onSent} />
      </ScreenColors>
    </LeaveSheet>
  );
}

/** This form stays open after it was sent, for another application. */
function TeacherLeaveForm({ onSent }: Sent) {
  const { form, change, kept, sending, begin, deliver } = useForm('own leave', EMPTY_LEAVE);
  const [send] = useSendLeave(
    'Your leave application has been submitted.',
    GET_OWN_LEAVE_NOTES,
    (data) => data.leaveNoteOfOwn,
  );

  async function submit() {
    if (!form.fromDate || !form.toDate || !form.reason) return tell('Error', 'Please fill in all required fields');
    if (await deliver(send(form, begin))) onSent?.();
  }
  return (
    <LeaveForm form={form} onChange={change} sending={sending} onSubmit={submit}>
      {kept}
    </LeaveForm>
  );
}

/** Lets the sheet hang from the top of the screen. */
const hanging = {
  minHeight: '60%',
  marginBottom: 'auto',
  borderTopLeftRadius: 0,
  borderTopRightRadius: 0,
  borderBottomLeftRadius: Radius['2xl'],
  borderBottomRightRadius: Radius['2xl'],
} as const;
