/*
 * Wraps the sending of a leave note for both the own form and the parent's form. The caller gives
 * the list query and how to read it, and after a lost answer that list is searched for the note.
 */
import type { TypedDocumentNode } from '@apollo/client';
import type { VariablesOf } from '@/api/graphql';
import { nepaliDay } from '@/calendar/written';
import { formatKathmanduDateKey } from '@/core/schoolTime';
import type { Received } from '@/data/ask';
import type { Begin } from '@/data/begin';
import { firstPage, useSendOnce } from '@/data/sendOnce';
import { isAlike } from '@/data/server';
import { joinParts, latinDigits } from '@/ui/text';
import { CREATE_LEAVE_NOTE_FOR_ALL_USER_ROLE } from '../documents';
import type { LeaveNote } from './LeaveNoteCard';

type Filed = LeaveNote & { studentId?: string | null };
type Leave = VariablesOf<typeof CREATE_LEAVE_NOTE_FOR_ALL_USER_ROLE>['leaveNote'];
type Paging = { page: number; limit: number };
type Page = { data: readonly Filed[] | null; total: unknown };

/** Sends a leave note. After a lost answer the person's own list tells whether the school has it. */
export function useSendLeave<Data>(
  done: string,
  query: TypedDocumentNode<Data, Paging>,
  read: (data: Received<Data>) => Page,
  /** The child's name, when a parent asks for leave for a child. */
  child?: string | null,
) {
  const [send, sending] = useSendOnce(
    CREATE_LEAVE_NOTE_FOR_ALL_USER_ROLE,
    { done: ['Success!', done, 'always'], refused: ['Error', 'Something went wrong. Please try again.'] },
    {
      // The set merges equal dates, so a leave of one day shows its date once and without a dash.
      says: ({ leaveNote: { leaveType, fromDate, toDate, reason, emergencyContact } }) =>
        joinParts(
          [child, [...new Set([fromDate, toDate].map(nepaliDay))].join(' – '), leaveType, reason, emergencyContact],
          '\n',
        ),
      async find({ leaveNote }, server) {
        // A missing studentId and null count as the same, which covers a person's own leave. Dates
        // are compared as days in Nepal: 2025-01-04T18:20Z matches "2025-01-05".
        const isThis = ({ studentId, fromDate, toDate, reason }: Filed) =>
          (studentId ?? undefined) === (leaveNote.studentId ?? undefined) &&
          isAlike(reason, leaveNote.reason) &&
          formatKathmanduDateKey(fromDate) === leaveNote.fromDate &&
          formatKathmanduDateKey(toDate) === leaveNote.toDate;
        const found = read(await server(query, { page: 1, limit: 10 }));
        // The limit here must equal the one in the query above, since it describes the page that
        // was read.
        return firstPage(found.data, { limit: 10, total: found.total }, (one) => [one.leaveNotesId, isThis(one)]);
      },
    },
  );
  // A missing contact is sent as an empty text, and digits typed in another script go out as Latin
  // ones.
  const sendLeave = ({ emergencyContact, ...leave }: Leave, begin: Begin) =>
    send({ leaveNote: { ...leave, emergencyContact: latinDigits(emergencyContact ?? '') } }, { begin });
  return [sendLeave, sending] as const;
}
