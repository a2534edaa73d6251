/*
 * Four choices, made one after another, decide which marks are on the screen. `useCascade` holds
 * the chosen ids, `useTeachingChoices` turns them into the options of each filter, and
 * `useDeadline` follows the chosen examination. Once all four ids and the academic year are there,
 * they go to `PracticalGrid`, which loads and saves the marks by itself. The deadline reaches the
 * grid as two separate facts: `passed` locks it, and `known` allows saving.
 */
import SlidersHorizontal from 'lucide-react-native/icons/sliders-horizontal';
import { useEffect, useState } from 'react';
import { Keyboard, View } from 'react-native';
import { labelOf, useTeachingChoices } from '@/common/exams/teachingChoices';
import type { Order } from '@/common/people/students';
import { useCurrentAcademicYear } from '@/core/years';
import { AboveKeyboard } from '@/ui/AboveKeyboard';
import { Card, Line } from '@/ui/Card';
import { FilterAccordion } from '@/ui/FilterAccordion';
import { PageNotes } from '@/ui/Note';
import { Pill } from '@/ui/Pill';
import { usePageEnd } from '@/ui/pageEnd';
import { Colors, Deep, Spacing, Tones } from '@/ui/tokens';
import { useCascade } from '@/ui/useCascade';
import { Words } from '@/ui/Words';
import { DeadlineNote, useDeadline } from '../DeadlineNote';

import { PracticalGrid } from './PracticalGrid';

/**
 * The order matters: the filters appear in it, and `PracticalMarks` takes the labels apart by
 * position. A level that is added or moved here needs the same change there.
 */
const LEVELS = ['exam', 'class', 'section', 'subject'] as const;
const BLUE = Colors.info;

/** Where teachers enter the practical marks of a subject in one examination, with a mark for each criterion. */
export function AddPracticalMarksLayout() {
  const { academicYearId } = useCurrentAcademicYear();
  // Another academic year has other examinations, so the key empties all choices.
  return <PracticalMarks key={academicYearId} />;
}

/**
 * All state of the screen lives below the key, so a change of year also resets the order to `roll`
 * and ends editing, besides emptying the filters.
 */
function PracticalMarks() {
  const { academicYear, academicYearId } = useCurrentAcademicYear();
  const cascade = useCascade(LEVELS);
  const { values } = cascade;
  const choices = useTeachingChoices('exam', values);
  const deadline = useDeadline(values.exam);
  // While this is true the filters get `display: 'none'` instead of being left out, so they stay
  // mounted and keep their own state until the keyboard closes.
  const isTyping = useKeyboard();
  const [order, setOrder] = useState<Order>('roll');
  const [editing, setEditing] = useState(false);
  const pageEnd = usePageEnd();
  // The label of the examination is skipped, because the card's line shows only the other three,
  // in the form "class - section | subject".
  const [, room, section, subject] = LEVELS.map((level) => labelOf(choices[level], values[level]));
  // Without a year this is the empty id itself and not `false`, so use it only as a condition. One
  // missing level is enough to replace the grid with the page notes.
  const isComplete = academicYearId && LEVELS.every((level) => values[level]);
  return (
    <AboveKeyboard>
      {/* The filters are hidden while the keyboard is open, to leave room for the students. */}
      <View style={{ display: isTyping ? 'none' : 'flex', gap: Spacing.sm, padding: Spacing.md, paddingBottom: 0 }}>
        <FilterAccordion
          title="Select filters"
          accentColor={BLUE}
          fields={LEVELS.map((level) => cascade.field(level, choices[level]))}
          headerExtra={
            <Line apart>
              <Words quiet>Academic Year</Words>
              <Pill text={academicYear?.academicYear || '—'} colors={[Tones.blue.bg, Deep.blue]} />
            </Line>
          }
        />
        {isComplete ? (
          <Card framed style={{ padding: Spacing.md }}>
            <Words heading strong>
              Practical Evaluation Marks
            </Words>
            <Words size="sm" quiet>
              {`${room} - ${section} | ${subject}`}
            </Words>
            <DeadlineNote
              deadline={deadline}
              words={(date, passed) =>
                passed
                  ? ['⚠️ Submission Deadline Passed', 'Marks entry is disabled after the deadline.', date]
                  : ['📅 Submission Deadline', date]
              }
              english={{ month: 'long', day: 'numeric', hour: '2-digit', minute: '2-digit' }}
            />
          </Card>
        ) : (
          <Card style={{ flexDirection: 'row', backgroundColor: Tones.amber.bg }}>
            <SlidersHorizontal size={18} color={Tones.amber.ink} />
            <Words color={Tones.amber.ink} style={{ flex: 1 }}>
              Please select all filters to view practical evaluation marks
            </Words>
          </Card>
        )}
      </View>
      {isComplete ? (
        <PracticalGrid
          examId={values.exam}
          classId={values.class}
          sectionId={values.section}
          subjectId={values.subject}
          academicYearId={academicYearId}
          locked={deadline.passed}
          savable={deadline.known}
          order={order}
          onOrder={setOrder}
          editing={editing}
          onEditing={setEditing}
        />
      ) : (
        <PageNotes bottom={pageEnd} />
      )}
    </AboveKeyboard>
  );
}

/** Whether a phone's keyboard is open. It is always false in a browser, which makes room for the keyboard by itself. */
function useKeyboard() {
  // It starts as false and changes only with the next event, so a keyboard that was already open
  // at mounting is not noticed.
  const [isUp, setUp] = useState(false);
  useEffect(() => {
    const listeners = [
      Keyboard.addListener('keyboardDidShow', () => setUp(true)),
      Keyboard.addListener('keyboardDidHide', () => setUp(false)),
    ];
    // The listeners are added once for each mounting, and a new academic year mounts the screen
    // again. Without this removal, old listeners would pile up and set the state of a screen that
    // is gone.
    return () => {
      for (const one of listeners) one.remove();
    };
  }, []);
  return isUp;
}
