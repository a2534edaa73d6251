import type { TypedDocumentNode } from '@apollo/client';
import type { VariablesOf } from '@/api/graphql';
import { readInstant } from '@/calendar/NepaliDate';
import { formatKathmanduDateKey } from '@/core/schoolTime';
import { useSendOnce, useServer } from '@/ui/sendOnce';
import { CREATE_LEAVE_NOTE_FOR_ALL_USER_ROLE } from '../documents';
import type { LeaveNote } from './LeaveNoteCard';

type Filed = LeaveNote & { studentId?: string | null };
type Paging = { page: number; limit: number };

/** Files a leave note once: after a lost answer the person's own list tells whether the school has it. */
export function useSendLeave<Data>(
  done: string,
  query: TypedDocumentNode<Data, Paging>,
  read: (data: Data) => readonly Filed[] | null | undefined,
) {
  const ask = useServer();
  const [send, sending] = useSendOnce(CREATE_LEAVE_NOTE_FOR_ALL_USER_ROLE, {
    done: ['Success!', done, 'always'],
    refused: ['Error', 'Something went wrong. Please try again.'],
  });

  function file(leaveNote: VariablesOf<typeof CREATE_LEAVE_NOTE_FOR_ALL_USER_ROLE>['leaveNote']) {
    const isThis = ({ studentId, fromDate, toDate, reason, status }: Filed) =>
      status?.toLowerCase() === 'pending' &&
      (studentId ?? undefined) === (leaveNote.studentId ?? undefined) &&
      reason?.trim() === leaveNote.reason.trim() &&
      formatKathmanduDateKey(readInstant(fromDate)) === leaveNote.fromDate &&
      formatKathmanduDateKey(readInstant(toDate)) === leaveNote.toDate;
    return send({ leaveNote }, async () => {
      const notes = read(await ask(query, { page: 1, limit: 10 }));
      if (!notes) throw new Error();
      return notes.some(isThis);
    });
  }
  return [file, sending] as const;
}
