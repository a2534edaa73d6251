/*
 * Shows one class's register for one session of the current school day, lets the teacher pick a
 * status for each student, and sends the register as a draft or as submitted. The loaded answer
 * goes through `entriesOf` and `marksIn` into `useRegister`; the rows read a mark with `useMark`
 * and change it with `register.mark`. Saving runs through `roster.saveRegister`, which hands back
 * the latest answer together with the marks. Times and remarks are taken from that answer, since
 * the one on screen may be older.
 */
import Users from 'lucide-react-native/icons/users';
import { View } from 'react-native';
import type { ResultOf } from '@/api/graphql';
import { nepaliDay } from '@/calendar/written';
import { useAuth } from '@/core/auth';
import { useToday } from '@/core/clock';
import { kathmanduTodayKey, readInstant, schoolNow } from '@/core/schoolTime';
import { Answered, Outdated, type Received } from '@/data/ask';
import { DraftLine } from '@/data/DraftLine';
import { type Register, useMark, useRegister, useRowsInSight } from '@/data/register';
import { type Outcome, useSend } from '@/data/send';
import { useRoster } from '@/data/useRoster';
import { nameAndValue } from '@/platform/heard';
import { Button } from '@/ui/Button';
import { Card, Line } from '@/ui/Card';
import { confirm, tell } from '@/ui/dialogs';
import { FootBar } from '@/ui/FootBar';
import { List } from '@/ui/List';
import { Placeholder } from '@/ui/Placeholder';
import { Press } from '@/ui/Press';
import { joinParts } from '@/ui/text';
import { Colors, Deep, Radius, Spacing, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { GET_DUAL_REGISTER, SAVE_DUAL_REGISTER } from '../documents';
import { type DualAssignment, roomOf, sessionOf } from './dualSessions';
import { useLeftOvernight } from './useLeftOvernight';

type Data = Received<ResultOf<typeof GET_DUAL_REGISTER>>;
type Entry = NonNullable<Data['getStudentDualAttendanceRegister']['entries']>[number];

const CHOSEN = Tones.emerald.icon;
/**
 * An entry without a student id gives an empty string, which is falsy. `entriesOf` uses this
 * function as its filter, so such an entry gets no row and no mark.
 */
const idOf = (entry: Entry) => entry.studentId ?? '';
/**
 * Gives an empty list both before anything has loaded and for an answer without entries. Both
 * buttons in the footer are disabled in that case.
 */
const entriesOf = (data: Data | undefined) => (data?.getStudentDualAttendanceRegister.entries ?? []).filter(idOf);
/**
 * A missing or empty status becomes null, which means that nobody has given a mark yet. The
 * register then shows a starting mark, so a student without a status appears as present.
 */
const marksIn = (data: Data) => entriesOf(data).map((entry) => [idOf(entry), entry.status || null] as const);

type DualRegisterProps = { assignment: DualAssignment; academicYearId: string; onBack: () => void };

/** Today's register of a class at arrival or at departure. It can be saved as a draft before it is submitted. */
export function DualRegister({ assignment, academicYearId, onBack }: DualRegisterProps) {
  const { userDetails } = useAuth();
  const today = useToday();
  const { confirmation, choices } = sessionOf(assignment);
  const sessionType = assignment.sessionType ?? 'IN';
  // These are the variables of the query and, spread into the input, also the address of the save.
  // Building both from one object keeps a save on the register that was loaded.
  const session = {
    classId: assignment.classId ?? '',
    sectionId: assignment.sectionId ?? '',
    academicYearId,
    attendanceDate: today,
    sessionType,
  };
  const name = `${roomOf(assignment)} (${sessionType})`;
  // One object loads the answer, reports its state to `Outdated` and `Answered`, and saves. Its
  // `saving` flag therefore blocks both buttons, whichever of them was pressed.
  const roster = useRoster(GET_DUAL_REGISTER, session, name);
  const { data, saving } = roster;
  const answer = data?.getStudentDualAttendanceRegister;
  const entries = entriesOf(data);
  // The key, such as `c8 a 2025-06-02 IN`, keeps the marks of arrival and departure apart, and
  // those of one day from those of the next.
  const register = useRegister<Data, string>({
    owner: userDetails?.id,
    // Without the year: the school may enter its next one while the marks are not saved yet.
    key: [session.classId, session.sectionId, today, sessionType].join(' '),
    data,
    read: marksIn,
    cycle: choices.map(([status]) => status),
  });
  useLeftOvernight(joinParts([name, nepaliDay(today)], ', '), register);
  const list = useRowsInSight(register, entries, idOf);
  const [send] = useSend(SAVE_DUAL_REGISTER);

  // Both buttons end here. `state` is sent to the server, picks the message, and is what `isThere`
  // later looks for. `today` belongs to the render in which the button was pressed, while
  // `kathmanduTodayKey()` reads the clock again, so the two can differ after a wait.
  async function submit(state: 'DRAFT' | 'SUBMITTED') {
    // Midnight may have passed while the app asked whether to submit.
    if (today !== kathmanduTodayKey()) return tell('Could not save', 'A new school day has begun.');
    // Read once, so that all students whose status changed in this save get the same time.
    const now = schoolNow().toISOString();
    const outcome = state === 'DRAFT' ? 'Draft saved.' : `${sessionType} attendance submitted successfully.`;
    const words: Outcome = {
      done: ['Saved', outcome, 'always'],
      refused: ['Could not save', 'Please check your connection and retry.'],
      name,
    };
    await roster.saveRegister([register], (latest, arrived, [marks]) => {
      // Looks up students by id in the latest answer, so the order of the marks doesn't matter
      // here.
      const stored = new Map(entriesOf(latest).map((entry) => [idOf(entry), entry]));
      // If the latest answer has PRESENT at 03:50 and the mark is still PRESENT, 03:50 is sent
      // again. If the mark is LATE, the time of this save is sent. The time of this save is also
      // used when the stored time can't be read, or when the student isn't in the latest answer.
      const sent = [...marks].map(([studentId, status]) => {
        const entry = stored.get(studentId);
        // Parents read `recordedAt` as the time at which their child came, so it only changes together with the status.
        const recordedAt = (status === entry?.status && readInstant(entry.recordedAt)?.toISOString()) || now;
        // The screen has no field for remarks, so those in the latest answer are sent back.
        // Sending null would drop what somebody else wrote in the meantime.
        return { studentId, status, recordedAt, remarks: entry?.remarks ?? null, parentVisibleRemark: false };
      });
      // The school may fill in marks beforehand, so they are only saved if it has a session, too.
      async function isThere() {
        // Inside this function `now` is the answer that `arrived` gives, not the timestamp above,
        // and `stored` is the state of its session, not the map.
        const now = await arrived();
        if (!now) return false;
        const { sessionId, state: stored } = now.getStudentDualAttendanceRegister;
        // A session alone is not enough. If a register that was saved as a draft is submitted and
        // the request gets lost, there is a session, but its state is still DRAFT, so the
        // submission doesn't count as arrived.
        return !!sessionId && stored === state;
      }
      return send({ input: { ...session, state, entries: sent } }, { words, arrived: isThere });
    });
  }

  return (
    <List
      ref={list}
      register
      gap="sm"
      header={
        <View style={{ gap: 2, paddingHorizontal: Spacing.base, paddingBottom: Spacing.sm }}>
          <Press role="button" onPress={onBack} style={{ minHeight: 44, justifyContent: 'center' }}>
            <Words strong color={Deep.green}>
              ‹ Registers
            </Words>
          </Press>
          <Words heading size="lg" bold>
            {name}
          </Words>
          <Words size="sm" quiet>
            {today} · {answer?.state ?? 'DRAFT'}
          </Words>
        </View>
      }
      rows={entries}
      id={idOf}
      row={(entry) => <EntryRow register={register} entry={entry} choices={choices} />}
      top={
        entries.length ? (
          <>
            <Outdated asked={roster} />
            <DraftLine register={register} taken={Boolean(answer?.sessionId)} />
          </>
        ) : null
      }
      empty={
        <Answered asked={roster} card waiting={<Placeholder />}>
          {() => <Placeholder icon={Users} text="No students found in this class section." />}
        </Answered>
      }
      footer={
        <FootBar>
          <Line gap="md">
            <Button
              label="Save draft"
              look="outlined"
              disabled={!entries.length || saving}
              onPress={() => submit('DRAFT')}
              style={{ flex: 1 }}
            />
            <Button
              label={saving ? 'Saving…' : 'Submit'}
              disabled={!entries.length || saving}
              onPress={async () => {
                // Only a submission asks first; a draft is sent at once. After a no, nothing is
                // sent.
                if (await confirm('Submit attendance?', confirmation, 'Submit')) await submit('SUBMITTED');
              }}
              style={{ flex: 1 }}
            />
          </Line>
        </FootBar>
      }
    />
  );
}

type EntryRowProps = {
  register: Register<string>;
  entry: Entry;
  /**
   * The status is what is stored and sent, the label is what the button shows, such as EARLY for
   * EARLY_LEAVE.
   */
  choices: readonly (readonly [status: string, label: string])[];
};

/**
 * Each status has its own button, so a press sets it directly instead of stepping through a cycle.
 * Pressing the chosen one gives the same mark again.
 */
function EntryRow({ register, entry, choices }: EntryRowProps) {
  const current = useMark(register, idOf(entry));
  // Falls back to the generated id, and to an empty string if there is neither. Screen readers get
  // this text along with the name, which tells two students of the same name apart.
  const roll = entry.rollNumber ? `Roll ${entry.rollNumber}` : (entry.generatedId ?? '');
  return (
    <Card style={{ padding: Spacing.md, borderRadius: Radius.md }}>
      <Line wrap style={{ alignItems: 'baseline', rowGap: 0 }}>
        <Words size="md" strong>
          {entry.studentName}
        </Words>
        <Words size="sm" quiet>
          {roll}
        </Words>
      </Line>
      <View role="radiogroup" aria-label={entry.studentName ?? ''} style={{ flexDirection: 'row', gap: Spacing.sm }}>
        {choices.map(([status, label]) => {
          // If the current mark isn't one of the choices, no button is checked.
          const chosen = status === current;
          return (
            <Press
              key={status}
              role="radio"
              {...nameAndValue(`${entry.studentName ?? ''}, ${label.toLowerCase()}`, roll)}
              aria-checked={chosen}
              onPress={() => register.mark(idOf(entry), status)}
              style={{
                flex: 1,
                minHeight: 44,
                alignItems: 'center',
                justifyContent: 'center',
                borderWidth: 1,
                borderColor: chosen ? CHOSEN : Colors.border,
                borderRadius: Radius.sm,
                backgroundColor: chosen ? CHOSEN : Colors.surface,
              }}
            >
              <Words size="sm" bold quiet color={chosen ? Colors.textOnPrimary : undefined}>
                {label}
              </Words>
            </Press>
          );
        })}
      </View>
    </Card>
  );
}
