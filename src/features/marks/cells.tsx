// The cells of a grid. Each reads its own mark from the register, so that a typed digit redraws only one cell.

import { useContext, useRef, useState } from 'react';
import { Switch, type TextInputKeyPressEvent, type TextInputProps } from 'react-native';
import { fullName } from '@/common/words';
import { typedMark } from '@/core/money';
import { type Register, useMark } from '@/data/register';
import { nameAndValue } from '@/platform/heard';
import { Field } from '@/ui/Field';
import { Press } from '@/ui/Press';
import { OptionSheet } from '@/ui/Select';
import { joinParts } from '@/ui/text';
import { toast } from '@/ui/toast';
import { Colors, Radius, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { TEACHER_GREEN } from './colors';
import { GridInputs } from './inputs';
import { cellId, type Student, SWITCHED_ON } from './students';

type CellProps = {
  register: Register<string>;
  student: Student;
  /** The id of the column, such as "theory". */
  column: string;
  /** The name of the column for screen readers. */
  label: string;
  editable: boolean;
};
const named = (student: Student, label: string) => `${fullName(student)}, ${label}`;

type MarkCellProps = CellProps & {
  fullMark: number;
  /** The message when somebody types more than the full mark. */
  tooHigh: string;
  placeholder?: string;
};

type Selection = TextInputProps['selection'];

/** A cell to type a mark. It refuses a mark above the full mark, and can't be changed while the student is marked as absent. */
export function MarkCell({
  register,
  student,
  column,
  label,
  editable,
  fullMark,
  tooHigh,
  placeholder = '0',
}: MarkCellProps) {
  const id = cellId(column, student.studentId);
  const isAbsent = useMark(register, cellId('absent', student.studentId)) === SWITCHED_ON;
  const isOpen = editable && !isAbsent;
  const inputs = useContext(GridInputs);
  // After a refused key the text is selected as before, so that the next digit replaces the old mark and isn't added to it.
  const lastSelection = useRef<Selection>(undefined);
  const [selection, select] = useState<Selection>();
  function type(text: string) {
    const isTaken = (typedMark(text) ?? 0) <= fullMark;
    select(isTaken ? undefined : lastSelection.current && { ...lastSelection.current });
    if (isTaken) return register.mark(id, text);
    // The message names the student and the mark that stays: by now the person may already be typing in the next cell.
    toast('error', tooHigh, joinParts([fullName(student), register.markOf(id)], ': '));
  }
  /** Tab leads to the next mark and skips the switch for absence, where a typed mark would get lost. Shift and Tab still lead there. */
  function onKey(event: TextInputKeyPressEvent) {
    const { key, shiftKey } = event.nativeEvent as { key: string; shiftKey?: boolean };
    if (key === 'Tab' && !shiftKey && inputs.focusNext(id)) event.preventDefault();
  }
  return (
    <Field
      ref={(input) => inputs.keepInput(id, isOpen ? input : null)}
      label={named(student, label)}
      labelled={false}
      value={useMark(register, id)}
      onChangeText={type}
      selection={selection}
      onSelectionChange={({ nativeEvent }) => {
        lastSelection.current = nativeEvent.selection;
        select(undefined);
      }}
      editable={isOpen}
      keyboardType="decimal-pad"
      placeholder={placeholder}
      selectTextOnFocus
      returnKeyType="next"
      submitBehavior="submit"
      onSubmitEditing={() => inputs.focusNext(id)}
      onKeyPress={onKey}
      onFocus={() => inputs.onFocus(id)}
      frame={{
        minHeight: 44,
        paddingHorizontal: Spacing.sm,
        ...(!isOpen && { backgroundColor: Colors.background }),
      }}
    />
  );
}

type AbsentCellProps = Omit<CellProps, 'column' | 'label'> & {
  color?: string;
  /** Runs just before the student is marked as absent. */
  onSet?: () => void;
};

export function AbsentCell({ register, student, editable, color = TEACHER_GREEN, onSet }: AbsentCellProps) {
  const id = cellId('absent', student.studentId);
  return (
    <Switch
      style={{ alignSelf: 'center' }}
      accessibilityLabel={named(student, 'Absent')}
      value={useMark(register, id) === SWITCHED_ON}
      onValueChange={(on) => {
        if (on) onSet?.();
        register.mark(id, on ? SWITCHED_ON : '');
      }}
      disabled={!editable}
      trackColor={{ false: Colors.textDisabled, true: color }}
      thumbColor={Colors.surface}
      // React Native for browsers needs another property for the colour of a thumb that is on, which the types don't have.
      {...{ activeThumbColor: Colors.surface }}
    />
  );
}

export function LetterCell({
  register,
  student,
  column,
  label,
  editable,
  letters,
}: CellProps & { letters: readonly (string | null)[] }) {
  const [open, setOpen] = useState(false);
  const id = cellId(column, student.studentId);
  const letter = useMark(register, id);
  return (
    <>
      <Press
        role="button"
        {...nameAndValue(named(student, label), letter || 'Select')}
        aria-disabled={!editable}
        disabled={!editable}
        onPress={() => setOpen(true)}
        style={{
          minHeight: 44,
          alignItems: 'center',
          justifyContent: 'center',
          borderWidth: 1,
          borderColor: Colors.border,
          borderRadius: Radius.md,
          backgroundColor: editable ? Colors.surface : Colors.background,
        }}
      >
        <Words size="md" strong={Boolean(letter)} quiet={!letter}>
          {letter || 'Select'}
        </Words>
      </Press>
      {open ? (
        <OptionSheet
          open
          small
          title={fullName(student)}
          items={[{ label: 'Select', value: '' }, ...letters.map((one) => ({ label: one, value: one ?? '' }))]}
          value={letter}
          onSelect={(value) => register.mark(id, value)}
          onClose={() => setOpen(false)}
        />
      ) : null}
    </>
  );
}
