/*
 * Draws the sheet and the fields with which somebody applies for leave. Whether the sheet is open
 * lives in the store behind `useLeaveDataStore`, which the sheet and the form's own close button
 * both write to. The form keeps no values: it shows `form`, reports each edit through `onChange`,
 * and leaves checking and sending to the caller's `onSubmit`.
 */
import Send from 'lucide-react-native/icons/send';
import type { ComponentProps, ReactNode } from 'react';
import { View } from 'react-native';
import { DayButton } from '@/calendar/DayButton';
import { useLeaveDataStore } from '@/common/leaveForm';
import { useToday } from '@/core/clock';
import { Button } from '@/ui/Button';
import { Line } from '@/ui/Card';
import { Field } from '@/ui/Field';
import { Section } from '@/ui/Section';
import { type DropdownOption, Select } from '@/ui/Select';
import { CloseButton, Sheet, SheetPage } from '@/ui/Sheet';
import { Colors, Spacing } from '@/ui/tokens';

/**
 * The label is also the value, so rewording a label changes what ends up in the form.
 */
export const LEAVE_TYPES = ['Sick Leave', 'Family Emergency', 'Personal Leave', 'Other'].map((label) => ({
  label,
  value: label,
}));
/**
 * An empty text means "not filled in". The type `Leave` is derived from this object, so a field
 * added here becomes part of every form.
 */
export const EMPTY_LEAVE = { leaveType: '', fromDate: '', toDate: '', reason: '', emergencyContact: '' };
type Leave = typeof EMPTY_LEAVE;

/**
 * Callers can set only these two. `LeaveSheet` spreads them last, and a wider type would let a
 * caller replace `open` or `onClose`.
 */
type LeaveSheetProps = Pick<ComponentProps<typeof Sheet>, 'style' | 'children'>;

/** The sheet with the form for leave. A button in the header above the list opens it. */
export function LeaveSheet(sheet: LeaveSheetProps) {
  const { showAddForm, setShowAddForm } = useLeaveDataStore();
  return (
    <Sheet
      title="Leave application"
      titled={false}
      open={showAddForm}
      onClose={() => setShowAddForm(false)}
      closeOnBackdrop={false}
      height={0.92}
      {...sheet}
    />
  );
}

type LeaveFormProps = {
  form: Leave;
  /**
   * Receives only the edited field, such as `{ reason: 'Fever' }`, so the caller has to merge it
   * into the other values.
   */
  onChange: (changes: Partial<Leave>) => void;
  /**
   * `LEAVE_TYPES` stands in only when this is undefined; an empty list stays empty.
   */
  types?: readonly DropdownOption[];
  /**
   * Concerns the choice of the leave type, not the sending.
   */
  isLoading?: boolean;
  sending: boolean;
  onSubmit: () => unknown;
  /** Shown above the fields for the days. */
  children?: ReactNode;
};

/** The fields of every application for leave, with a button at the top that closes the form. */
export function LeaveForm({
  form,
  onChange,
  types = LEAVE_TYPES,
  isLoading,
  sending,
  onSubmit,
  children,
}: LeaveFormProps) {
  const { setShowAddForm } = useLeaveDataStore();
  const today = useToday();
  // `name` is both the field that is read and the key of the change, so one helper serves both
  // days. The key of a day is shown as it is stored, because `write` returns it unchanged.
  const day = (name: 'fromDate' | 'toDate', label: string) => (
    <DayButton
      label={`${label} *`}
      title={`Select ${label}`}
      unset="Select date"
      write={(key) => key}
      begin={today}
      day={form[name]}
      onDay={(key) => onChange({ [name]: key })}
      style={{ flex: 1, backgroundColor: Colors.surfaceAlt }}
    />
  );
  // `LeaveSheet` sets `titled={false}`, so the form brings its own close button. It stands outside
  // `SheetPage`, as a row above the fields.
  return (
    <>
      <View style={{ alignItems: 'flex-end', paddingHorizontal: Spacing.base }}>
        <CloseButton onClose={() => setShowAddForm(false)} />
      </View>
      <SheetPage
        gap="lg"
        footer={
          <Button label="Submit Application" icon={Send} busy={sending} busyLabel="Submitting..." onPress={onSubmit} />
        }
      >
        {children}
        <Section title="Leave Details">
          <Select
            label="Select Leave Type"
            placeholder="Select leave type"
            items={types}
            value={form.leaveType}
            onSelect={(leaveType) => onChange({ leaveType })}
            isLoading={isLoading}
          />
          <Line>
            {day('fromDate', 'From Date')}
            {day('toDate', 'To Date')}
          </Line>
          <Field
            label="Reason for Leave *"
            placeholder="Provide a detailed reason"
            multiline
            value={form.reason}
            onChangeText={(reason) => onChange({ reason })}
          />
        </Section>
        <Section title="Emergency Contact">
          <Field
            label="Emergency Contact"
            placeholder="Emergency contact number"
            keyboardType="phone-pad"
            value={form.emergencyContact}
            onChangeText={(emergencyContact) => onChange({ emergencyContact })}
          />
        </Section>
      </SheetPage>
    </>
  );
}
