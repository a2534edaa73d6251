/*
 * Collects a parent's application for one child and sends it through useSendLeave. The child comes
 * from the form's own picker or, until one is picked there, from the child chosen on the screen
 * behind. The picker writes only to the form, so the screen's choice stays as it was. After a
 * successful delivery the shared leave store is told to hide the form.
 */
import ChevronDown from 'lucide-react-native/icons/chevron-down';
import CircleUser from 'lucide-react-native/icons/circle-user';
import { useState } from 'react';
import { GET_LEAVE_NOTES_OF_PARENT } from '@/api/parent';
import { useLeaveDataStore } from '@/common/leaveForm';
import { useChildren } from '@/common/people/children';
import { type SelectedStudent, useParentStudentStore } from '@/common/people/parentStudent';
import { Child, ChildSheet } from '@/common/people/StudentSelector';
import { useForm } from '@/core/form';
import { Card, Line } from '@/ui/Card';
import { tell } from '@/ui/dialogs';
import { FailureLine } from '@/ui/ErrorScreen';
import { Section } from '@/ui/Section';
import { firstText } from '@/ui/text';
import { Colors } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { EMPTY_LEAVE, LEAVE_TYPES, LeaveForm } from './LeaveForm';
import { useSendLeave } from './useSendLeave';

/**
 * The empty value matches the form's initial leaveType and fails the check in submit, so a type
 * has to be picked.
 */
const TYPES = [{ label: 'Select leave type', value: '' }, ...LEAVE_TYPES];

/** The form with which a parent asks for leave for a child. */
export function StudentLeaveForm() {
  const { selectedStudent: chosen } = useParentStudentStore();
  const { setShowAddForm } = useLeaveDataStore();
  const { children = [], ...asked } = useChildren();
  // Each child has a form. An only child needs no name, since it is chosen automatically, perhaps after the form was opened.
  const [openedFor] = useState(chosen?.studentId ?? '');
  // While the children are loading the list is empty, so the key has no name, and it stays the
  // same if one child arrives. With two children and a form opened for "anu" the key ends in
  // "anu", which keeps the drafts of the children apart.
  const { form, change, kept, sending, begin, deliver } = useForm(`leave for ${children.length > 1 ? openedFor : ''}`, {
    ...EMPTY_LEAVE,
    studentId: '',
  });
  // A child picked in the form wins over the one on the screen; the empty initial value falls
  // through to the latter.
  const studentId = form.studentId || chosen?.studentId;
  // The screen's child is searched last, so it can be shown before the list of children has
  // loaded.
  const child = [...children, chosen].find((one) => one?.studentId === studentId);
  const [send] = useSendLeave(
    'Your leave application has been submitted to your class teacher.',
    GET_LEAVE_NOTES_OF_PARENT,
    (data) => data.leaveNoteOfParent,
    child?.studentName,
  );

  // The child is checked first, so a form without child and dates gives only the warning about the
  // child.
  async function submit() {
    const { leaveType, fromDate, toDate, reason } = form;
    if (!studentId) return tell('Warning', 'Please select student properly');
    if (!leaveType || !fromDate || !toDate || !reason) return tell('Error', 'Please fill in all required fields');
    // The resolved studentId replaces the form's, which is still empty when the child came from
    // the screen.
    await deliver(send({ ...form, studentId }, begin), () => setShowAddForm(false));
  }
  return (
    <LeaveForm
      form={form}
      onChange={change}
      types={TYPES}
      isLoading={asked.loading && !asked.data}
      sending={sending}
      onSubmit={submit}
    >
      {kept}
      <Section title="Student Information">
        <ChildField
          asked={asked}
          items={children}
          child={child}
          onPick={({ studentId: id }) => change({ studentId: id ?? '' })}
        />
      </Section>
    </LeaveForm>
  );
}

type ChildFieldProps = {
  asked: Pick<ReturnType<typeof useChildren>, 'data' | 'failed' | 'refetch'>;
  items: readonly SelectedStudent[];
  child: SelectedStudent | null | undefined;
  onPick: (child: SelectedStudent) => void;
};

/** Chooses the child who gets leave. This doesn't change the child on the screen behind the form. */
function ChildField({ asked: { data, failed, refetch }, items, child, onPick }: ChildFieldProps) {
  const [open, setOpen] = useState(false);
  // A failed request doesn't count as loading, so the field can then be pressed and the retry line
  // stands below it.
  const isLoading = !data && !failed;
  const name = firstText(child?.studentName, child?.studentId);
  return (
    <>
      <Words strong quiet>
        Select Student
      </Words>
      <Card
        framed
        aria-label={`Select Student: ${name || 'none'}`}
        aria-disabled={isLoading}
        onPress={() => !isLoading && setOpen(true)}
      >
        <Line gap="md">
          {isLoading ? (
            <Words style={{ flex: 1 }}>Loading students...</Words>
          ) : child ? (
            <Child child={child} name={name} line="Selected student" />
          ) : (
            <>
              <CircleUser size={24} color={Colors.textSecondary} />
              <Words style={{ flex: 1 }}>Choose a student</Words>
            </>
          )}
          <ChevronDown size={20} color={Colors.textSecondary} />
        </Line>
      </Card>
      {failed ? <FailureLine text="Error loading students." onRetry={refetch} of="Select Student" /> : null}
      <ChildSheet
        open={open}
        onClose={() => setOpen(false)}
        subtitle="Choose who this leave application is for."
        items={items}
        chosen={child?.studentId}
        onPick={onPick}
      />
    </>
  );
}
