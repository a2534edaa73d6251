/*
 * Shows one leave note as a card: status, reason, first and last day, length, type and emergency
 * contact. Its type comes from the query, so a changed query shows up here as a type error. Most
 * values may be missing, and the helpers turn those into a dash before they reach the card.
 */
import type { ResultOf } from '@/api/graphql';
import { formatKathmanduDateKey, formatKathmanduDateTime, type Moment } from '@/core/schoolTime';
import { Card, Line } from '@/ui/Card';
import { Fact } from '@/ui/Fact';
import { Pill } from '@/ui/Pill';
import { byWord } from '@/ui/text';
import { Colors, Radius, Spacing, type Tone } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import type { GET_OWN_LEAVE_NOTES } from '../documents';

/**
 * Strips null from both levels of the answer, then takes the type of one entry of the list.
 */
export type LeaveNote = NonNullable<
  NonNullable<ResultOf<typeof GET_OWN_LEAVE_NOTES>['leaveNoteOfOwn']>['data']
>[number];

/**
 * The keys are in lower case, so the card lowers a word before looking up its tone. The pill still
 * shows the word as it was sent.
 */
const statusTone = byWord<Tone>({ approved: 'emerald', pending: 'amber', rejected: 'red' });
const typeTone = byWord<Tone>({ sick: 'red', vacation: 'sky', personal: 'violet', emergency: 'amber' });

/** "Jan 05, 2025" */
const writeDay = (value: Moment) =>
  formatKathmanduDateTime(value, { month: 'short', day: '2-digit', year: 'numeric' }) || '—';

const writeMoment = (value: Moment) => {
  // Without a time the whole text is one dash, not a dash on each side of the dot.
  const time = formatKathmanduDateTime(value, { hour: 'numeric', minute: '2-digit' });
  return time ? `${writeDay(value)} • ${time}` : '—';
};

/** The length of a leave. The first and the last day both count, so Monday to Monday is "1 day". */
export function leaveDays(from: Moment, to: Moment) {
  // Reducing both moments to their Kathmandu day first drops the time of day, so the difference is
  // a whole number of days. Sunday evening to Tuesday morning is 2 days apart, plus 1, so "3
  // days".
  const startOf = (value: Moment) => Date.parse(formatKathmanduDateKey(value));
  const days = (startOf(to) - startOf(from)) / 86_400_000 + 1;
  // One unreadable day is enough to make the result NaN, which is shown as a dash.
  return Number.isNaN(days) ? '—' : days === 1 ? '1 day' : `${days} days`;
}

/** A leave note, for the person who has sent it. */
export const LeaveNoteCard = ({ note }: { note: LeaveNote }) => (
  <Card style={{ gap: Spacing.md }}>
    <Line apart>
      <Pill small letters="uppercase" text={note.status || '—'} tone={statusTone(note.status?.toLowerCase())} />
      <Words size="sm" quiet>
        {writeDay(note.createdAt)}
      </Words>
    </Line>
    <Words size="md" bold>
      {note.reason}
    </Words>
    <Line apart gap="lg" style={band}>
      <Fact capitals label="From" value={writeDay(note.fromDate)} />
      <Words bold color={Colors.primary}>
        {leaveDays(note.fromDate, note.toDate)}
      </Words>
      <Fact capitals label="To" value={writeDay(note.toDate)} />
    </Line>
    <Line top>
      <Fact
        capitals
        label="Type"
        value={
          <Pill
            small
            letters="capitalize"
            text={note.leaveType || '—'}
            tone={typeTone(note.leaveType?.toLowerCase())}
          />
        }
      />
      <Fact capitals label="Emergency Contact" value={note.emergencyContact || '—'} />
    </Line>
    <Words size="xs" quiet style={{ fontStyle: 'italic' }}>
      {`Last updated: ${writeMoment(note.updatedAt)}`}
    </Words>
  </Card>
);

/**
 * May stand below the card that uses it, since it is read only when a card is drawn, after the
 * module has loaded.
 */
const band = { padding: Spacing.md, borderRadius: Radius.md, backgroundColor: Colors.surfaceAlt } as const;
