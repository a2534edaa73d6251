/*
 * Collects a complaint and hands it to the mail app as a draft, which the parent then sends. The
 * form that is shown and checked is put together on each render from what was written and, for
 * name and class, from the chosen child. Submitting checks this form, opens the draft and then
 * asks whether the text may go. Only the answer "OK" clears the form, so a failed check or a mail
 * app that doesn't open costs the parent nothing.
 */
import { useState } from 'react';
import { type KeyboardTypeOptions, View } from 'react-native';
import { type SelectedStudent, useParentStudentStore } from '@/common/people/parentStudent';
import { StudentSelector } from '@/common/people/StudentSelector';
import { COMPLAINTS_EMAIL, EMERGENCY_PHONE } from '@/common/support';
import { useForm } from '@/core/form';
import { mail } from '@/core/links';
import { Button } from '@/ui/Button';
import { ButtonRow } from '@/ui/ButtonRow';
import { Card } from '@/ui/Card';
import { choose } from '@/ui/dialogs';
import { Field } from '@/ui/Field';
import { Page } from '@/ui/Page';
import { Section } from '@/ui/Section';
import { Select } from '@/ui/Select';
import { Colors, Spacing, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { COMPLAINT_TYPES, type Complaint, complaintErrors, complaintText, EMPTY_COMPLAINT } from './complaint';

/**
 * The first item has the empty value with which a blank form starts. Choosing it again empties the
 * field, and `complaintErrors` then reports the type as missing.
 */
const TYPES = [
  { label: 'Select complaint type...', value: '' },
  ...COMPLAINT_TYPES.map((label) => ({ label, value: label })),
];
const PRIORITIES = [
  ['Low', Tones.emerald],
  ['Medium', Tones.sky],
  ['High', Tones.orange],
  ['Urgent', Tones.red],
] as const;
const NO_MAIL_APP = ['Error', `No mail app could be opened. Please write to ${COMPLAINTS_EMAIL}.`] as const;

/**
 * The two fields that the chosen child can fill in. In the written form, undefined means that the
 * field is untouched, and an empty string that it was emptied by hand.
 */
type Student = 'studentName' | 'studentClass';
/** Until something is written, the name and the class are those of the chosen child. */
const BLANK: Omit<Complaint, Student> & Partial<Pick<Complaint, Student>> = {
  ...EMPTY_COMPLAINT,
  studentName: undefined,
  studentClass: undefined,
};

/** The form for a parent's complaint. It opens the parent's mail app with the finished text. */
export function ParentComplaintApp() {
  const { selectedStudent: child } = useParentStudentStore();
  const { form: written, change: write, kept, cancel } = useForm('complaint', BLANK);
  /** After a complaint was sent, name and class stay empty until another child is chosen. */
  const [isSent, setSent] = useState(false);
  // `isSent` is not set back to false here. A child picked later still appears, because `fillIn`
  // writes its name and class into the form itself.
  const known = isSent ? undefined : child;
  // What was written comes first, then the child, then an empty string. With the child "Mira" an
  // untouched name shows "Mira", but a name emptied by hand stays empty, since `??` passes over
  // only null and undefined. With `||` the parent could never clear the field.
  const form: Complaint = {
    ...written,
    studentName: written.studentName ?? known?.studentName ?? '',
    studentClass: written.studentClass ?? known?.studentClass ?? '',
  };
  const [errors, setErrors] = useState<Partial<Complaint>>({});
  // Takes the message away as soon as the field changes; the field is not checked again before the
  // next submit. The function form matters, because `fillIn` settles two fields in a row and the
  // second call would otherwise bring back the first message.
  const settle = (name: keyof Complaint) => setErrors((latest) => ({ ...latest, [name]: '' }));
  function change(name: keyof Complaint, value: string) {
    write({ [name]: value });
    settle(name);
  }
  // A picked child replaces a name and class written by hand. Here `||` is right: when the child
  // has an empty class, for example, the class already shown stays.
  function fillIn({ studentName, studentClass }: SelectedStudent) {
    write({ studentName: studentName || form.studentName, studentClass: studentClass || form.studentClass });
    settle('studentName');
    settle('studentClass');
  }

  async function handleSubmit() {
    // Checks the merged form and not `written`, so a name that comes from the chosen child counts
    // as filled in.
    const found = complaintErrors(form);
    setErrors(found);
    // Counts keys, not messages. This works with the fresh result of `complaintErrors`, which has
    // keys only for wrong fields, but not with the `errors` state, where settled fields keep an
    // empty string.
    if (Object.keys(found).length) return;
    if (!(await mail(COMPLAINTS_EMAIL, form.subject, complaintText(form), { refused: NO_MAIL_APP }))) return;
    const answer = await choose(
      'Mail Draft Opened',
      `Your complaint is in a mail draft to ${COMPLAINTS_EMAIL}. It reaches the school when you send it.`,
      ['OK', 'Keep Text'],
    );
    // With any other answer, such as "Keep Text", the form stays as it is and can be submitted
    // again.
    if (answer !== 'OK') return;
    cancel();
    // Without this, the chosen child would fill in name and class again as soon as they are
    // untouched.
    setSent(true);
  }

  // Called as a function and not used as a component. A component defined in here would be a new
  // type on each render, so the inputs would be mounted anew and lose the focus at each letter.
  const renderInput = (name: keyof Complaint, label: string, multiline = false, keyboard?: KeyboardTypeOptions) => (
    <Field
      label={label}
      placeholder={label}
      multiline={multiline}
      keyboardType={keyboard}
      autoCapitalize={keyboard === 'email-address' ? 'none' : 'sentences'}
      value={form[name]}
      onChangeText={(text) => change(name, text)}
      error={errors[name]}
    />
  );
  return (
    <Page padded={false}>
      <View style={{ gap: Spacing.xs, padding: Spacing.lg, backgroundColor: Colors.textPrimary }}>
        <Words heading size="xl" bold color={Colors.textOnPrimary}>
          Submit Complaint
        </Words>
        <Words color={Colors.textDisabled}>We value your feedback and will address your concerns promptly</Words>
      </View>
      <StudentSelector onPick={fillIn} />
      <View style={{ gap: Spacing.lg, padding: Spacing.base }}>
        {kept}
        {child ? null : (
          <Card framed style={{ backgroundColor: Tones.amber.bg }}>
            <Words color={Tones.amber.ink}>Select a student above to pre-fill complaint details.</Words>
          </Card>
        )}
        <Section title="Parent Information">
          {renderInput('parentName', 'Parent/Guardian Name')}
          {renderInput('contactNumber', 'Contact Number', false, 'phone-pad')}
          {renderInput('email', 'Email Address', false, 'email-address')}
        </Section>
        <Section title="Student Information">
          {renderInput('studentName', 'Student Name')}
          {renderInput('studentClass', 'Class/Grade')}
        </Section>
        <Section title="Complaint Details">
          <Select
            label="Complaint Type"
            items={TYPES}
            placeholder="Select complaint type..."
            value={form.complaintType}
            onSelect={(complaintType) => change('complaintType', complaintType)}
            error={errors.complaintType}
          />
          <Words strong quiet>
            Priority Level
          </Words>
          <ButtonRow
            buttons={PRIORITIES.map(([label, { bg, icon, ink }]) => {
              // The stored value is the label in lower case: "Medium" gives "medium", the priority
              // with which an empty complaint starts. If that label changed here alone, no button
              // would be chosen at first.
              const value = label.toLowerCase();
              const chosen = form.priority === value;
              return {
                label,
                chosen,
                colors: chosen ? [ink, icon, bg] : [Colors.textSecondary, Colors.border, Colors.surface],
                onPress: () => change('priority', value),
              };
            })}
          />
          {renderInput('subject', 'Subject/Title')}
          {renderInput('description', 'Detailed Description', true)}
        </Section>
        <Button label="Submit Complaint" color={Tones.blue.icon} onPress={handleSubmit} />
        <Card>
          <Words size="md" bold>
            Need immediate assistance?
          </Words>
          <Words>{`📞 Emergency: ${EMERGENCY_PHONE}`}</Words>
          <Words>{`📧 Email: ${COMPLAINTS_EMAIL}`}</Words>
          <Words>🕒 Office Hours: Mon-Fri 8:00 AM - 5:00 PM</Words>
        </Card>
      </View>
    </Page>
  );
}
