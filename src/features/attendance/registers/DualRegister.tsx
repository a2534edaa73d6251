import { FlashList } from '@shopify/flash-list';
import Users from 'lucide-react-native/icons/users';
import { Pressable, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { ResultOf } from '@/api/graphql';
import { readInstant } from '@/calendar/NepaliDate';
import { useAuth } from '@/core/auth';
import { useToday } from '@/core/clock';
import { kathmanduTodayKey } from '@/core/schoolTime';
import { useRoster } from '@/shell/useRoster';
import { Button } from '@/ui/Button';
import { DraftLine } from '@/ui/DraftLine';
import { explain, type Outcome, useSend } from '@/ui/data';
import { ask, tell } from '@/ui/dialogs';
import { Placeholder } from '@/ui/Placeholder';
import { type Register, useMark, useRegister } from '@/ui/register';
import { Colors, FontSize, FontWeight, Radius, Shadow, Spacing } from '@/ui/tokens';
import { GET_DUAL_REGISTER, SAVE_DUAL_REGISTER } from '../documents';
import { type DualAssignment, roomOf, sessionOf } from './dualSessions';

type Data = ResultOf<typeof GET_DUAL_REGISTER>;
type Entry = NonNullable<NonNullable<Data['getStudentDualAttendanceRegister']>['entries']>[number];

const ACCENT = '#059669';
const idOf = (entry: Entry) => entry.studentId ?? '';
const readStatus = (entry: Entry) => [idOf(entry), entry.status || 'PRESENT'] as const;
const entriesOf = (data: Data | undefined) => (data?.getStudentDualAttendanceRegister?.entries ?? []).filter(idOf);

type DualRegisterProps = { assignment: DualAssignment; academicYearId: string; onBack: () => void };

/** Today's arrival or departure of one class: kept as a draft, or submitted. */
export function DualRegister({ assignment, academicYearId, onBack }: DualRegisterProps) {
  const { userDetails } = useAuth();
  const { bottom } = useSafeAreaInsets();
  const today = useToday();
  const { confirmation, choices } = sessionOf(assignment);
  const sessionType = assignment.sessionType ?? 'IN';
  const session = {
    classId: assignment.classId ?? '',
    sectionId: assignment.sectionId ?? '',
    academicYearId,
    attendanceDate: today,
    sessionType,
  };
  const roster = useRoster(GET_DUAL_REGISTER, session);
  const answer = roster.data?.getStudentDualAttendanceRegister;
  const entries = entriesOf(roster.data);
  const register = useRegister<Entry, string>({
    owner: userDetails?.id,
    key: Object.values(session).join(' '),
    students: entries,
    read: readStatus,
    cycle: choices.map(([status]) => status),
  });
  const [send, sending] = useSend(SAVE_DUAL_REGISTER);
  const saving = sending || roster.checking;

  async function submit(state: 'DRAFT' | 'SUBMITTED') {
    // The question whether to submit may have stood there over midnight.
    if (today !== kathmanduTodayKey()) return tell('Could not save', 'A new school day has begun.');
    const now = new Date().toISOString();
    const input = {
      ...session,
      state,
      entries: entries.map((entry) => {
        const status = register.markOf(idOf(entry));
        // Parents read this as the time at which their child came: it stays as long as the status does.
        const recordedAt = (status === entry.status && readInstant(entry.recordedAt)?.toISOString()) || now;
        const remarks = entry.remarks ?? null;
        return { studentId: idOf(entry), status, recordedAt, remarks, parentVisibleRemark: false };
      }),
    };
    const sent = register.saving();
    if (await roster.isOvertaken((latest) => sent.isOvertaken(entriesOf(latest)))) return;
    const words: Outcome = {
      done: ['Saved', state === 'DRAFT' ? 'Draft saved.' : `${sessionType} attendance submitted successfully.`],
      refused: ['Could not save', 'Please check your connection and retry.'],
    };
    if (await send({ input }, { words })) sent.saved();
  }

  return (
    <View style={{ flex: 1 }}>
      <View style={{ gap: 2, paddingHorizontal: Spacing.base, paddingBottom: Spacing.sm }}>
        <Pressable role="button" onPress={onBack} style={{ minHeight: 44, justifyContent: 'center' }}>
          <Text style={{ fontSize: FontSize.base, fontWeight: FontWeight.semibold, color: ACCENT }}>‹ Registers</Text>
        </Pressable>
        <Text role="heading" style={{ fontSize: FontSize.lg, fontWeight: FontWeight.bold, color: Colors.text }}>
          {roomOf(assignment)} ({sessionType})
        </Text>
        <Text style={{ fontSize: FontSize.sm, color: Colors.textSecondary }}>
          {today} · {answer?.state ?? 'DRAFT'}
        </Text>
      </View>
      {entries.length ? (
        <FlashList
          data={entries}
          keyExtractor={idOf}
          renderItem={({ item }) => <EntryRow register={register} entry={item} choices={choices} />}
          ListHeaderComponent={<DraftLine register={register} taken={Boolean(answer?.sessionId)} />}
          contentContainerStyle={{ paddingHorizontal: Spacing.base }}
        />
      ) : roster.loading ? (
        <Placeholder color={ACCENT} />
      ) : (
        <Placeholder
          icon={Users}
          color={ACCENT}
          text={roster.error ? explain(roster.error) : 'No students found in this class section.'}
          onRetry={roster.error && roster.refetch}
        />
      )}
      <View
        style={{
          ...Shadow.lg,
          flexDirection: 'row',
          gap: Spacing.md,
          padding: Spacing.md,
          paddingBottom: Math.max(bottom, Spacing.md),
          backgroundColor: Colors.surface,
        }}
      >
        <Button
          label="Save draft"
          look="outlined"
          color={ACCENT}
          disabled={!entries.length || saving}
          onPress={() => submit('DRAFT')}
          style={{ flex: 1 }}
        />
        <Button
          label={saving ? 'Saving…' : 'Submit'}
          color={ACCENT}
          disabled={!entries.length || saving}
          onPress={async () => {
            if (await ask('Submit attendance?', confirmation, 'Submit')) await submit('SUBMITTED');
          }}
          style={{ flex: 1 }}
        />
      </View>
    </View>
  );
}

type EntryRowProps = {
  register: Register<string>;
  entry: Entry;
  choices: readonly (readonly [status: string, label: string])[];
};

function EntryRow({ register, entry, choices }: EntryRowProps) {
  const current = useMark(register, idOf(entry));
  return (
    <View
      style={{
        gap: Spacing.sm,
        marginBottom: Spacing.sm,
        padding: Spacing.md,
        borderRadius: Radius.md,
        backgroundColor: Colors.surface,
      }}
    >
      <View style={{ flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: Spacing.sm }}>
        <Text style={{ fontSize: FontSize.md, fontWeight: FontWeight.semibold, color: Colors.text }}>
          {entry.studentName}
        </Text>
        <Text style={{ fontSize: FontSize.sm, color: Colors.textSecondary }}>
          {entry.rollNumber ? `Roll ${entry.rollNumber}` : entry.generatedId}
        </Text>
      </View>
      <View role="radiogroup" aria-label={entry.studentName ?? ''} style={{ flexDirection: 'row', gap: Spacing.sm }}>
        {choices.map(([status, label]) => {
          const chosen = status === current;
          return (
            <Pressable
              key={status}
              role="radio"
              aria-label={`${entry.studentName}, ${label.toLowerCase()}`}
              aria-checked={chosen}
              onPress={() => register.mark(idOf(entry), status)}
              style={{
                flex: 1,
                minHeight: 44,
                alignItems: 'center',
                justifyContent: 'center',
                borderWidth: 1,
                borderColor: chosen ? ACCENT : Colors.border,
                borderRadius: Radius.sm,
                backgroundColor: chosen ? ACCENT : Colors.surface,
              }}
            >
              <Text
                style={{
                  fontSize: FontSize.sm,
                  fontWeight: FontWeight.bold,
                  color: chosen ? Colors.textOnPrimary : Colors.textSecondary,
                }}
              >
                {label}
              </Text>
            </Pressable>
          );
        })}
      </View>
    </View>
  );
}
