/*
 * Puts the entry of written marks and, with Result V2, of attendance and project marks on one
 * screen, around a single student list. The list is loaded here once, sorted, and handed to both
 * panes with the same header and the same limits from the deadline. Choosing a tab only changes
 * which pane is shown; an opened pane stays mounted, so the state it holds outlives the change. If
 * the list fails to load, an error with a retry takes the place of both panes.
 */
import BookOpen from 'lucide-react-native/icons/book-open';
import GraduationCap from 'lucide-react-native/icons/graduation-cap';
import Layers from 'lucide-react-native/icons/layers';
import { useState } from 'react';
import { View } from 'react-native';
import { FIND_RESULT } from '@/api/teacher';
import type { Order } from '@/common/people/students';
import { explain, Outdated } from '@/data/ask';
import { useRoster } from '@/data/useRoster';
import { AboveKeyboard } from '@/ui/AboveKeyboard';
import { Card, Line } from '@/ui/Card';
import { ChipRow } from '@/ui/ChipRow';
import { ErrorScreen } from '@/ui/ErrorScreen';
import { IconWords } from '@/ui/IconWords';
import { Pill } from '@/ui/Pill';
import { joinParts } from '@/ui/text';
import { Spacing } from '@/ui/tokens';
import { DeadlineNote, useDeadline } from '../DeadlineNote';
import { ORDERS, ordered, rosterFrom } from '../students';
import { ResultV2ComponentEntry } from './ResultV2ComponentEntry';
import { WrittenMarks } from './WrittenMarks';

/**
 * `as const` keeps the values as literals, from which `Tab` gets its three names. A tab added here
 * widens that type too.
 */
const TABS = [
  { value: 'written', label: 'Written' },
  { value: 'attendance', label: 'Attendance' },
  { value: 'project', label: 'Project' },
] as const;
type Tab = (typeof TABS)[number]['value'];

type Ids = 'academicYearId' | 'examId' | 'classId' | 'sectionId' | 'subjectId';
type Names = 'examName' | 'className' | 'sectionName' | 'subjectName';
type StudentMarkEntryProps = Record<Ids | Names, string> & { resultV2Enabled: boolean };

/** The marks of one subject in one examination, for every student of a class section. */
export function StudentMarkEntry({
  academicYearId,
  examId,
  examName,
  classId,
  className,
  sectionId,
  sectionName,
  subjectId,
  subjectName,
  resultV2Enabled,
}: StudentMarkEntryProps) {
  const [tab, setTab] = useState<Tab>('written');
  // The tab for attendance or projects that was opened last. Until one is opened, the marks of both are not loaded.
  const [component, setComponent] = useState<Exclude<Tab, 'written'>>();
  const [order, setOrder] = useState<Order>('roll');
  const deadline = useDeadline(examId);
  // The attendance and project pane gets these ids without the year; the request for the written
  // marks needs the year as well.
  const room = { examId, classId, sectionId, subjectId };
  const input = { ...room, academicYearId };
  const name = joinParts([subjectName, className, sectionName], ', ');
  // While an id is empty there is nothing complete to ask with, so undefined is passed in place of
  // the variables.
  const roster = useRoster(FIND_RESULT, Object.values(input).every(Boolean) ? { input } : undefined, name);
  // The order is applied to the loaded rows and isn't part of the request, so sorting needs no new
  // answer.
  const students = ordered(rosterFrom(roster.data?.findResult.results), order);

  function open(next: Tab) {
    setTab(next);
    // Going back to the written tab leaves `component` as it was, so the other pane stays mounted
    // but hidden.
    if (next !== 'written') setComponent(next);
  }
  const head = (
    <View style={{ gap: Spacing.sm, padding: Spacing.md, paddingBottom: 0 }}>
      <Card framed style={{ gap: Spacing.xs, padding: Spacing.md }}>
        {(
          [
            [GraduationCap, joinParts([className, sectionName], ' – ')],
            [BookOpen, subjectName],
            [Layers, examName],
          ] as const
        ).map(([icon, text], at) => (
          <IconWords key={String(at)} icon={icon} tint strong={at === 0}>
            {text}
          </IconWords>
        ))}
      </Card>
      {roster.data ? <Outdated asked={roster} /> : null}
      <DeadlineNote
        deadline={deadline}
        words={(date, passed) => [
          passed ? 'Submission deadline has passed. Marks entry is locked.' : `Submit before ${date}`,
        ]}
        english={{ month: 'long', day: 'numeric', hour: '2-digit', minute: '2-digit' }}
      />
      {resultV2Enabled ? <ChipRow label="Marks" items={TABS} value={tab} onSelect={open} /> : null}
      <Line apart>
        <ChipRow label="Sort by" items={ORDERS} value={order} onSelect={setOrder} />
        <Pill text={String(students.length)} tone="emerald" />
      </Line>
    </View>
  );
  if (roster.failed)
    return (
      <>
        {head}
        <ErrorScreen text={explain(roster.error)} onRetry={roster.refetch} />
      </>
    );
  // The two limits are separate: a passed deadline ends editing, while one that isn't known yet
  // blocks saving through `savable`.
  const pane = { head, students, editable: !deadline.passed, savable: deadline.known };
  return (
    <AboveKeyboard>
      <WrittenMarks {...pane} input={input} roster={roster} shown={tab === 'written'} />
      {component ? (
        <ResultV2ComponentEntry
          {...room}
          {...pane}
          component={component}
          subjectName={subjectName}
          rosterLoading={roster.loading && !roster.data}
          shown={tab !== 'written'}
        />
      ) : null}
    </AboveKeyboard>
  );
}
