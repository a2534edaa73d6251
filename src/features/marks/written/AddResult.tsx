/*
 * Four choices lead from here to the screen where marks are entered. `useCascade` holds the chosen
 * ids, `useTeachingChoices` supplies the options for each step, and the last card appears when all
 * four and the academic year are present. Its button calls `open`, which passes the ids, their
 * labels and a flag for the kind of result on to the route. A deadline that has passed doesn't
 * block the way: it only changes the button to "View Marks".
 */
import Check from 'lucide-react-native/icons/check';
import ClipboardList from 'lucide-react-native/icons/clipboard-list';
import Info from 'lucide-react-native/icons/info';
import Lock from 'lucide-react-native/icons/lock';
import Pencil from 'lucide-react-native/icons/pencil';
import { View } from 'react-native';
import { type ChoiceLevel, labelOf, useTeachingChoices } from '@/common/exams/teachingChoices';
import { openRoute } from '@/common/openRoute';
import { recordParam } from '@/core/recordParam';
import { useSchoolServices } from '@/core/schoolFeatures';
import { useCurrentAcademicYear } from '@/core/years';
import { BelowStatusBar } from '@/ui/BelowStatusBar';
import { Button } from '@/ui/Button';
import { Card, Column, Line } from '@/ui/Card';
import { Fact } from '@/ui/Fact';
import type { FilterField } from '@/ui/FilterAccordion';
import { IconSquare } from '@/ui/IconRows';
import { Page } from '@/ui/Page';
import { PageTitle } from '@/ui/PageTitle';
import { Pill } from '@/ui/Pill';
import { Select } from '@/ui/Select';
import { Colors, Radius, RoleColors, Spacing } from '@/ui/tokens';
import { useCascade } from '@/ui/useCascade';
import { Words } from '@/ui/Words';
import { TEACHER_GREEN } from '../colors';
import { DeadlineNote, useDeadline } from '../DeadlineNote';

/**
 * This order sets the order of the fields, their numbers from 1 to 4 and the positions of the
 * labels in `Selection`. `satisfies` checks that each step is a known level, while `as const`
 * keeps the exact names for the types.
 */
const STEPS = ['exam', 'class', 'section', 'subject'] as const satisfies readonly ChoiceLevel[];

export const AddResultScreen = () => <AddResult />;

/** The screen for staff. `BelowStatusBar` keeps it clear of the status bar, since the stack of the staff has no header. */
export const StaffAddResultScreen = () => (
  <BelowStatusBar>
    <AddResult />
  </BelowStatusBar>
);

/** Where teachers choose examination, class, section and subject, to enter marks on the next screen. */
export function AddResult() {
  const { academicYearId } = useCurrentAcademicYear();
  // Another academic year has other examinations, so the key empties all choices.
  return <Selection key={academicYearId} />;
}

/**
 * Holds the choices of one academic year. It is mounted again when the year changes, so nothing
 * here has to reset them.
 */
function Selection() {
  const { academicYear, academicYearId } = useCurrentAcademicYear();
  const { hasModule } = useSchoolServices();
  const cascade = useCascade(STEPS);
  const { values } = cascade;
  const choices = useTeachingChoices('exam', values);
  const deadline = useDeadline(values.exam);
  // These labels are for display and for the names sent to the next screen. The ids in `values`
  // are what identifies the selection.
  const [exam, room, section, subject] = STEPS.map((step) => labelOf(choices[step], values[step]));
  // Counts the steps that have a value: with examination and class chosen it is 2, and the pill
  // shows "2/4". That 4 is written out in the pill, so it doesn't follow the length of `STEPS`.
  const chosen = STEPS.filter((step) => values[step]).length;
  const year = academicYear?.academicYear ?? '';

  // Called only from the card that is shown when the selection is complete, so the four ids and
  // the year are present.
  function open() {
    // The flag belongs to the chosen examination. An examination that isn't in the list, or has no
    // flag, counts as false. Even a true flag is not enough, since the school must also have the
    // module. The result travels as the text 'true' or 'false', so the next screen must compare
    // texts: 'false' is truthy.
    const isV2 = choices.exams.find((one) => one.examId === values.exam)?.resultV2Enabled === true;
    // The ids go out twice: as parameters of their own, and together with the labels in the single
    // parameter `names`.
    const ids = { examId: values.exam, classId: values.class, sectionId: values.section, subjectId: values.subject };
    openRoute('/(teacherScreen)/addResult/markEntry', {
      academicYearId,
      ...ids,
      names: recordParam({ ...ids, examName: exam, className: room, sectionName: section, subjectName: subject }),
      resultV2Enabled: isV2 && hasModule('VORTANIS-result-v2-marks-entry') ? 'true' : 'false',
    });
  }

  // In each field the placeholder stands before the spread of `choices[step]`, so a placeholder
  // that comes with the choices replaces "Select exam" and the like.
  return (
    <Page>
      <Line gap="md">
        <IconSquare icon={ClipboardList} tone="emerald" size={44} />
        <Column>
          <PageTitle size="lg" bold>
            Add Exam Results
          </PageTitle>
          <Words quiet>Choose the exam, class, section and subject to start entering student marks.</Words>
        </Column>
      </Line>
      <Card>
        <Line apart>
          <Words heading size="md" bold>
            Selection Details
          </Words>
          <Pill text={`${chosen}/4`} tone="emerald" />
        </Line>
        <View style={{ padding: Spacing.md, borderRadius: Radius.md, backgroundColor: RoleColors.Teacher.light }}>
          <Fact apart label="Academic Year" value={year || '—'} />
        </View>
        {STEPS.map((step, at) => (
          <StepField
            key={step}
            number={at + 1}
            field={cascade.field(step, { placeholder: `Select ${step}`, ...choices[step] })}
          />
        ))}
      </Card>
      {chosen < STEPS.length || !academicYearId ? (
        <Card style={{ flexDirection: 'row' }}>
          <Info size={20} color={TEACHER_GREEN} />
          <Words quiet style={{ flex: 1 }}>
            Complete all the fields above to continue to student mark entry.
          </Words>
        </Card>
      ) : (
        <Card>
          <Words heading size="md" bold>
            Selection complete
          </Words>
          <Words lines={2}>{`${room} • Section ${section} • ${subject}`}</Words>
          <DeadlineNote
            deadline={deadline}
            words={(date, passed) => [passed ? 'Submission deadline has passed' : `Due ${date}`]}
            english={{ month: 'short', day: 'numeric', hour: '2-digit', minute: '2-digit' }}
          />
          <Button
            label={deadline.passed ? 'View Marks' : 'Add Marks'}
            icon={deadline.passed ? Lock : Pencil}
            onPress={open}
          />
        </Card>
      )}
    </Page>
  );
}

/** A field with its number at the left. The line from this number to the next one turns green when the field has a value. */
function StepField({ number, field: { key, ...field } }: { number: number; field: FilterField }) {
  // React doesn't take a key from spread props without complaint, so `key` is split off and set on
  // `Select` by itself. When the cascade gives a field another key, its `Select` is mounted
  // afresh.
  const { value } = field;
  // One color serves both the circle and the line below it. The fourth step has no line, because
  // no step follows it.
  const color = value ? TEACHER_GREEN : Colors.border;
  return (
    <Line top gap="md" style={{ alignItems: 'stretch' }}>
      <View style={{ alignItems: 'center' }}>
        <View
          style={{
            width: 28,
            height: 28,
            alignItems: 'center',
            justifyContent: 'center',
            borderRadius: 14,
            backgroundColor: color,
          }}
        >
          {value ? <Check size={16} color={Colors.textOnPrimary} /> : <Words strong>{number}</Words>}
        </View>
        {number < STEPS.length ? <View style={{ flex: 1, width: 2, backgroundColor: color }} /> : null}
      </View>
      <Column>
        <Select key={key} {...field} />
      </Column>
    </Line>
  );
}
