/*
 * Shows the attendance of staff or principals on one day and saves it. The two exported screens
 * only supply queries, words and texts to `MarkingScreen`. Its roster fills a register, which
 * holds the marks that taps change and from which the rows and the counts are read. A save checks
 * for unmarked people, lets `saveRegister` supply the latest roster and the marks, and sends them
 * through `useSendAll`. Answers are matched to people by their position, and marks that failed are
 * noted in `refused` for their rows.
 */
import type { OperationVariables, TypedDocumentNode } from '@apollo/client';
import Users from 'lucide-react-native/icons/users';
import { type ComponentProps, useState } from 'react';
import { View } from 'react-native';
import { GET_DAYWISE_PRINCIPAL_ATTENDANCE, UPDATE_PRINCIPAL_ATTENDANCE } from '@/api/principal';
import { GET_DAYWISE_STAFF_ATTENDANCE, UPDATE_STAFF_ATTENDANCE } from '@/api/staff';
import { nepaliDay } from '@/calendar/written';
import { GlobalRefreshControl } from '@/common/GlobalRefreshControl';
import { QuickAccessHeader } from '@/common/headers/QuickAccessHeader';
import { useAuth } from '@/core/auth';
import { useAttendanceDateStore, useDay } from '@/core/day';
import { Answered, Outdated, type Received } from '@/data/ask';
import { DraftLine } from '@/data/DraftLine';
import { type Register, useCounts, useMark, useRegister, useRowsInSight } from '@/data/register';
import { UNSURE } from '@/data/send';
import { useRoster } from '@/data/useRoster';
import { confirm, tell } from '@/ui/dialogs';
import { List } from '@/ui/List';
import { Photo } from '@/ui/Photo';
import { Placeholder } from '@/ui/Placeholder';
import { initials, joinParts } from '@/ui/text';
import { Spacing, tint } from '@/ui/tokens';
import { DayMarkRow } from '../registers/DayMarkRow';
import { DayTools } from '../registers/DayTools';
import { DAY_MARKS, type DayMark, dayMarks } from '../registers/dayMarks';
import { SaveBar } from '../registers/SaveBar';
import { useLeftOvernight } from '../registers/useLeftOvernight';
import { useSendAll } from './useSendAll';

const FAILED = ['Error', 'Failed to save attendance. Please try again.'] as const;
/**
 * These follow the order of `DAY_MARKS`, starting from a person who isn't marked. Change the two
 * together.
 */
const HINTS = ['Tap once: Present', 'Twice: Absent', 'Thrice: Late', '4th: Reset'];

type Text = string | null | undefined;
/**
 * `status` is the server's own word, before it is matched to a mark.
 */
type Person = { id: string; code: Text; name: Text; status: Text };

type MarkingScreenProps<Data, Entry extends OperationVariables> = {
  staff: 'Principal' | 'Staff';
  query: TypedDocumentNode<Data, { date: string }>;
  /**
   * Brings an answer of either kind into one shape. A missing id becomes an empty string, and
   * `MarkingScreen` leaves such people out.
   */
  read: (data: Received<Data>) => Person[];
  /** The server's words for the marks. */
  words: Record<Exclude<DayMark, 'other'>, string>;
  mutation: TypedDocumentNode<unknown, Entry>;
  entry: (id: string, date: string, status: string) => Entry;
  /** What one person of the list is called, such as "Staff Member". It also replaces a missing name. */
  noun: string;
  waiting: string;
  empty: string;
};

export const PrincipalAttendanceScreen = () => (
  <MarkingScreen
    staff="Principal"
    query={GET_DAYWISE_PRINCIPAL_ATTENDANCE}
    read={({ getDaywisePrincipalAttendance: answer }) =>
      (answer.data ?? []).map((one) => ({ ...one, id: one.principalId ?? '', code: one.generatedId }))
    }
    words={{ not_marked: 'NA', present: 'present', absent: 'absent', late: 'late' }}
    mutation={UPDATE_PRINCIPAL_ATTENDANCE}
    entry={(principalId, date, status) => ({ input: { principalId, date, status } })}
    noun="Principal"
    waiting="Loading principals..."
    empty="No principal records found."
  />
);

/**
 * The staff's marks are single letters, unlike the principals' whole words. A wrong entry in
 * `words` would make stored marks unreadable as well as send wrong ones.
 */
export const StaffAttendanceScreen = () => (
  <MarkingScreen
    staff="Staff"
    query={GET_DAYWISE_STAFF_ATTENDANCE}
    read={({ getDaywiseAttendanceWithNamesForStaff: answer }) =>
      (answer.data ?? []).map((one) => ({ ...one, id: one.staffId ?? '', code: one.customId }))
    }
    words={{ not_marked: 'n', present: 'p', absent: 'a', late: 'l' }}
    mutation={UPDATE_STAFF_ATTENDANCE}
    entry={(staffId, date, status) => ({ input: { staffId, date, status } })}
    noun="Staff Member"
    waiting="Loading staff..."
    empty="No staff records found."
  />
);

/** The attendance of the staff or of the principals on one day. Each person's mark is sent in a request of its own. */
function MarkingScreen<Data, Entry extends OperationVariables>(props: MarkingScreenProps<Data, Entry>) {
  const { staff, query, read, words, mutation, entry, noun, waiting, empty } = props;
  const { userDetails } = useAuth();
  const [day, setDay] = useDay(useAttendanceDateStore);
  // The written day names this roster in messages about a save that couldn't begin.
  const roster = useRoster(query, { date: day }, nepaliDay(day));
  // The id is the key of a mark, a row and a request, so nobody without one can be marked. The
  // list, the register and the save all use this filter and so agree on who is there.
  const peopleIn = (data: Received<Data>) => read(data).filter(({ id }) => id);
  const people = roster.data ? peopleIn(roster.data) : [];
  // A missing or empty status is read as the word for not marked. For staff, null becomes "n" and
  // gives "not_marked", "l" gives "late", and "leave" matches nothing and gives "other".
  const markOf = ({ status }: Person) =>
    DAY_MARKS.find((mark) => words[mark] === (status || words.not_marked)) ?? 'other';
  // The key holds both the kind of staff and the day, so marks of one day or screen don't mix with
  // those of another.
  const register = useRegister({
    owner: userDetails?.id,
    key: `${staff} ${day}`,
    data: roster.data,
    read: (data) => peopleIn(data).map((person) => [person.id, markOf(person)]),
    cycle: DAY_MARKS,
    // "Not Marked" is never sent, so a save leaves the stored mark as it is.
    asSent: (mark) => (mark === 'not_marked' ? undefined : mark),
  });
  useLeftOvernight(nepaliDay(day), register);
  const list = useRowsInSight(register, people, ({ id }) => id);

  const sendAll = useSendAll(mutation);
  // The day is kept with the ids because the same people appear on every day. Without it, a
  // refusal on Monday would also show in Tuesday's rows.
  const [refused, setRefused] = useState({ day, ids: new Set<string>(), text: '' });

  async function save() {
    // "other" counts as marked here, since a save sends it. Of the staff codes null, "n", "leave",
    // "l" and null, two are marked and the question names three.
    const marked = people.filter(({ id }) => register.markOf(id) !== 'not_marked').length;
    const unmarked = people.length - marked;
    const word = noun.toLowerCase();
    if (!marked) return tell('No Changes', `Mark at least one ${word} before saving.`);
    const question = `${unmarked} ${word}(s) are not marked. Save anyway?`;
    if (unmarked && !(await confirm('Incomplete Attendance', question, 'Save Anyway'))) return;

    // The question above comes first, so a user who declines causes no request. The third argument
    // has one set of marks for each register, here just one.
    await roster.saveRegister([register], async (latest, arrived, [marks]) => {
      // A fixed array, because the position `at` links a person to the request and to its answer.
      // It must not be filtered or sorted before the answers are read.
      const sent = [...marks];
      // Taken from the latest roster and not from `people`, so that an unknown mark goes back with
      // the word that the server has now.
      const stored = new Map(peopleIn(latest).map(({ id, status }) => [id, status ?? '']));
      const answers = await sendAll(
        sent.map(([id, mark]) => entry(id, day, mark === 'other' ? (stored.get(id) ?? '') : words[mark])),
        (at) => arrived(sent[at]?.[0]),
      );
      // This must come before any message or change of state: an ended save is left without a
      // word.
      if (answers.some((one) => one.over)) return false;
      const unsure = answers.some((one) => one.unsure);
      // A person without an answer counts as unsaved too.
      const unsaved = new Set(sent.filter((_, at) => !answers[at]?.done).map(([id]) => id));
      const count = sent.length - unsaved.size;
      const reasons = sent.flatMap(([id], at) => {
        const reason = answers[at]?.reason;
        return reason ? [`${people.find((person) => person.id === id)?.name || noun}: ${reason}`] : [];
      });
      // Replaces the notes of the save before, so a person whose mark has now been stored loses
      // the note.
      setRefused({ day, ids: unsaved, text: unsure ? 'Not confirmed' : 'Not saved' });
      register.seek([...unsaved]);
      // The order of these cases matters. Uncertainty outweighs a lost mark, and a lost mark
      // outweighs partial success: with one of two marks stored and the other lost, the user reads
      // the failure message. Refusals with some success are listed under "Success".
      if (unsure) void tell(UNSURE[0], UNSURE[1]);
      else if (answers.some((one) => one.lost)) void tell(...FAILED);
      else if (count) void tell('Success', [`Attendance saved for ${count} ${word}(s).`, ...reasons].join('\n'));
      else void tell(FAILED[0], reasons.join('\n') || FAILED[1]);
      // False if nothing was stored, otherwise the ids that are still unsaved. After a full
      // success the set is empty but still truthy, so the two results stay distinct.
      return count > 0 && unsaved;
    });
  }

  return (
    <List
      ref={list}
      register
      gap="xs"
      header={<QuickAccessHeader role={staff} title={`${staff} Attendance`} subtitle="Mark daily attendance" />}
      rows={people}
      id={({ id }) => id}
      row={(person) => (
        <PersonRow
          register={register}
          person={person}
          noun={noun}
          refused={refused.day === day && refused.ids.has(person.id) ? refused.text : ''}
        />
      )}
      top={
        <View style={{ gap: Spacing.md, paddingTop: Spacing.md, paddingBottom: Spacing.sm }}>
          <Panel register={register} total={roster.data && people.length} day={day} onDay={setDay} />
          {people.length ? <Outdated asked={roster} /> : null}
          {people.length ? (
            <DraftLine register={register} taken={people.some(({ status }) => status && status !== words.not_marked)} />
          ) : null}
        </View>
      }
      empty={
        <Answered asked={roster} card waiting={<Placeholder text={waiting} />}>
          {() => <Placeholder icon={Users} text={empty} />}
        </Answered>
      }
      reload={<GlobalRefreshControl />}
      footer={<SaveBar saving={roster.saving} disabled={!roster.data} onSave={save} />}
    />
  );
}

type PanelProps = Omit<ComponentProps<typeof DayTools>, 'sums' | 'hints'>;

/** The `DayTools` with the counts of this screen. It reads the counts itself, so that a tap doesn't redraw the list. */
function Panel({ register, total, ...rest }: PanelProps) {
  // "Unmarked" is what remains of the total, so unknown marks fall under it. Five people with one
  // "late" and one "leave" give 4.
  const { present, absent, late } = useCounts(register);
  const sums = [
    ['Present', present, dayMarks.present.text],
    ['Absent', absent, dayMarks.absent.text],
    ['Late', late, dayMarks.late.text],
    ['Unmarked', (total ?? 0) - present - absent - late, dayMarks.not_marked.text],
  ] as const;
  return <DayTools register={register} total={total} sums={sums} hints={HINTS} {...rest} />;
}

type PersonRowProps = { register: Register<DayMark>; person: Person; noun: string; refused: string };

function PersonRow({ register, person: { id, code, name }, noun, refused }: PersonRowProps) {
  const own = useMark(register, id);
  // A mark that this screen doesn't know, such as "leave", is shown as "Not Marked".
  const mark = own === 'other' ? 'not_marked' : own;
  // The note goes away as soon as the row's mark equals the stored one, for instance when the user
  // taps back to it after a refusal.
  const unsaved = own === register.stored.get(id) ? '' : refused;
  function tap() {
    // "other" isn't in the cycle, so `next` has no place to go on from. The row looks unmarked,
    // and the step after that is "present".
    if (register.markOf(id) === 'other') register.mark(id, 'present');
    else register.next(id);
    // Read from the register again, because `own` still has the mark from before the tap.
    return register.markOf(id);
  }
  const { color } = dayMarks[mark];
  return (
    <DayMarkRow
      name={name || noun}
      detail={joinParts([`ID: ${code || 'N/A'}`, unsaved], ' · ')}
      mark={mark}
      onTap={tap}
      picture={
        <Photo
          initials={initials(name, { words: 1, fallback: noun.charAt(0) })}
          size={36}
          color={color}
          background={tint(color, '1F')}
        />
      }
    />
  );
}
