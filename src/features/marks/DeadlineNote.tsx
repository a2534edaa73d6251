import Clock from 'lucide-react-native/icons/clock';
import Lock from 'lucide-react-native/icons/lock';
import { useState } from 'react';
import { GET_EXAM_DEADLINE } from '@/api/teacher';
import { formatNepaliDateTime, readInstant } from '@/calendar/NepaliDate';
import { useNow } from '@/core/clock';
import { formatKathmanduDateTime } from '@/core/schoolTime';
import { type Answer, explain, useAsk } from '@/data/ask';
import { Column, Line } from '@/ui/Card';
import { FailureLine } from '@/ui/ErrorScreen';
import { RoomFor } from '@/ui/RoomFor';
import { Radius, Spacing, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';

/** The moment of a deadline, which can be any text: phones read no "2083-1-5", and "20831115" would be milliseconds, early in 1970. */
function momentIn(text: string) {
  const moment = readInstant(text.replace(/-(\d)(?!\d)/g, '-0$1'));
  return moment && moment.getFullYear() > 1970 ? moment : null;
}

/**
 * Until when an examination takes marks. Whether that is over is decided when the date arrives, so that nobody is locked out while
 * they type. `known` is false until the server has answered, and then no marks may be saved.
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
  // What is no date, such as "end of Magh", locks nobody out.
  if (isNew) decide({ examId, text, passed: now > (momentIn(text) ?? now) });
  const passed = !!text && !isNew && !!decided?.passed;
  return { ...answer, known: data !== undefined, text, passed };
}
export type Deadline = Answer & Omit<ReturnType<typeof useDeadline>, keyof Answer>;

type DeadlineNoteProps = {
  deadline: Deadline;
  /** What it says, line by line. */
  words: (date: string, passed: boolean) => readonly string[];
  /** How a date is written that the Nepali calendar does not reach, besides its year. */
  english: Intl.DateTimeFormatOptions;
};

/** Says until when marks can be entered, or that this is not known. An examination without a deadline has an empty room. */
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
  // Marks are typed below in the meantime, so the room of the longer note is there from the beginning, but none of its words.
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
