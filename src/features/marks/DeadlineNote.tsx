import Clock from 'lucide-react-native/icons/clock';
import Lock from 'lucide-react-native/icons/lock';
import { useState } from 'react';
import { GET_EXAM_DEADLINE } from '@/api/teacher';
import { formatNepaliDateTime } from '@/calendar/NepaliDate';
import { useNow } from '@/core/clock';
import { formatKathmanduDateTime, readInstant } from '@/core/schoolTime';
import { type Answer, explain, useAsk } from '@/data/ask';
import { Column, Line } from '@/ui/Card';
import { FailureLine } from '@/ui/ErrorScreen';
import { RoomFor } from '@/ui/RoomFor';
import { Radius, Spacing, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';

/**
 * Reads a deadline, which the school may write as any text. Null if it is no date, such as "20831115", which would mean milliseconds in
 * January 1970. "2083-1-5" becomes "2083-01-05", since phones can't read the short form.
 */
function momentIn(text: string) {
  const moment = readInstant(text.replace(/-(\d)(?!\d)/g, '-0$1'));
  return moment && moment.getFullYear() > 1970 ? moment : null;
}

/**
 * The deadline for entering the marks of an examination. `passed` is decided when the deadline arrives from the server, and doesn't change
 * afterwards, so that nobody is locked out while typing. `known` is false until the server has answered: no marks may be saved before that.
 */
export function useDeadline(examId: string) {
  const now = useNow();
  const { data, ...answer } = useAsk({
    query: GET_EXAM_DEADLINE,
    orNull: true,
    variables: { examId },
    skip: !examId,
    fetchPolicy: 'no-cache',
    whole: true,
  });
  const [decided, decide] = useState<{ examId: string; text: string; passed: boolean }>();
  const text = data?.getExamDeadline ?? '';
  const isNew = text && (decided?.examId !== examId || decided.text !== text);
  // A deadline that is no date, such as "end of Magh", never passes, so it locks nobody out.
  if (isNew) decide({ examId, text, passed: now > (momentIn(text) ?? now) });
  const passed = !!text && !isNew && !!decided?.passed;
  return { ...answer, known: data !== undefined, text, passed };
}
export type Deadline = Answer & Omit<ReturnType<typeof useDeadline>, keyof Answer>;

type DeadlineNoteProps = {
  deadline: Deadline;
  /** Gives the lines of the note. `date` is the deadline as people read it. */
  words: (date: string, passed: boolean) => readonly string[];
  /** The format of an English date, apart from the year. Dates that the app's Nepali calendar doesn't contain are written in English. */
  english: Intl.DateTimeFormatOptions;
};

/** Says until when marks can be entered, or that the deadline could not be loaded. Without a deadline the room of the note stays empty. */
export function DeadlineNote({ deadline, words, english }: DeadlineNoteProps) {
  const { text, passed, known, loading, failed, error, refetch } = deadline;
  if (failed)
    return <FailureLine text={`The deadline could not be loaded. ${explain(error)}`} onRetry={refetch} of="Deadline" />;
  if (!known && !loading) return null;
  const inEnglish = (date: Date) => formatKathmanduDateTime(date, { year: 'numeric', ...english });
  const date = momentIn(text);
  const written = date ? formatNepaliDateTime(date, inEnglish) : text;
  const note = text ? <Note passed={passed} lines={words(written, passed)} /> : null;
  if (passed) return note;
  // People type marks below while the deadline loads, so the note has the room of its longest text from the beginning. That text is
  // invisible. Its letters become "s", so that nobody finds its words in the page.
  const room = words(' ', true).map((line) => line.replace(/\S/g, 's'));
  return <RoomFor what={<Note passed lines={room} />}>{note}</RoomFor>;
}

function Note({ passed = false, lines }: { passed?: boolean; lines: readonly string[] }) {
  const { bg, ink } = Tones[passed ? 'red' : 'emerald'];
  const Picture = passed ? Lock : Clock;
  return (
    <Line style={{ padding: Spacing.sm, borderRadius: Radius.sm, backgroundColor: bg }}>
      <Picture size={18} color={ink} />
      <Column>
        {lines.map((line, at) => (
          <Words key={line} size="sm" strong={at === 0} color={ink}>
            {line}
          </Words>
        ))}
      </Column>
    </Line>
  );
}
