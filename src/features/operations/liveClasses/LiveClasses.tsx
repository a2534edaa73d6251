/*
 * Shows live class sessions to students, teachers and principals through one shared component,
 * `LiveClasses`. What differs between the roles is held in plain `Viewer` objects: the texts, the
 * buttons for each status and the optional summary. A thin screen for each role runs its query and
 * passes the answer down, where the sessions are filtered on the device and drawn as cards. The
 * cards get their join, start and end functions from one `useSessionActions` call, so they share
 * one busy state.
 */
import Play from 'lucide-react-native/icons/play';
import RefreshCw from 'lucide-react-native/icons/refresh-cw';
import Square from 'lucide-react-native/icons/square';
import User from 'lucide-react-native/icons/user';
import Video from 'lucide-react-native/icons/video';
import { useState } from 'react';
import { ActivityIndicator, View } from 'react-native';
import { QuickAccessHeader } from '@/common/headers/QuickAccessHeader';
import { type Asked, figure, useAsk } from '@/data/ask';
import { GrowingList, unpaged } from '@/data/GrowingList';
import { RefreshedAbove } from '@/platform/RefreshControl';
import { IconButton } from '@/ui/Button';
import { Card, Line } from '@/ui/Card';
import { ChipRow } from '@/ui/ChipRow';
import { joinParts } from '@/ui/text';
import { Colors, Spacing, type Tone, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { GET_MY_LIVE_CLASSES, LIVE_CLASS_LEDGER } from './documents';
import { type Act, LiveClassCard, type Viewer } from './LiveClassCard';
import { count, type Filter, filterSessions, filters, type LiveClassSessionDto } from './sessions';
import { useSessionActions } from './useSessionActions';

/**
 * Callers put their own fallback after this, for a session that has neither class, section nor
 * subject.
 */
const room = (session: LiveClassSessionDto) =>
  joinParts([session.className, session.sectionName, session.subjectName], ' | ');
const participants = ({ participantCount }: LiveClassSessionDto) => `Participants: ${participantCount || 0}`;

/**
 * `acts` is keyed by status. Completed and cancelled have no entry here, so a student has nothing
 * to join in the history.
 */
const student: Viewer = {
  role: 'Student',
  title: 'Online Class',
  subtitle: 'Today, upcoming, and history',
  about: ({ subjectName, teacherName }) => joinParts([subjectName, teacherName], ' | ') || 'Live class',
  note: ({ className, sectionName }) => joinParts([className, sectionName], ' - ') || 'Assigned class',
  acts: {
    live: [{ does: 'join', label: 'Join Now', icon: Play }],
    scheduled: [{ does: 'join', label: 'Open Link', icon: Play }],
  },
  upcoming: 'amber',
  refused: 'Unable to join',
};

/**
 * Shared by both statuses of the teacher. It comes first for a live session, but after Start for a
 * scheduled one.
 */
const open: Act = { does: 'join', label: 'Open', icon: Video, look: 'outlined' };
const teacher: Viewer = {
  role: 'Teacher',
  title: 'Live Classes',
  subtitle: 'Start, end, and open sessions',
  about: (session) => room(session) || 'Assigned class',
  note: participants,
  acts: {
    live: [open, { does: 'end', label: 'End', icon: Square, color: Tones.red.icon }],
    scheduled: [{ does: 'start', label: 'Start', icon: Play }, open],
  },
  upcoming: 'sky',
  refused: 'Unable to open class',
};

const join: Act = { does: 'join', label: 'Join', icon: Video };
/**
 * The only viewer with a `summary`, whose rows are label, counted status and tone. It can join but
 * neither start nor end a session.
 */
const principal: Viewer = {
  role: 'Principal',
  title: 'Live Class Ledger',
  subtitle: 'School-wide session history',
  about: (session) => room(session) || 'Live class',
  // A session without a teacher name or a count reads "Assigned teacher | Participants: 0".
  note: (session) => `${session.teacherName || 'Assigned teacher'} | ${participants(session)}`,
  noteIcon: User,
  summary: [
    ['Live', 'live', 'emerald'],
    ['Upcoming', 'scheduled', 'amber'],
    ['Completed', 'completed', 'indigo'],
  ],
  acts: { live: [join], scheduled: [join] },
  upcoming: 'amber',
  refused: 'Unable to join',
};

export const OnlineClassScreen = () => <MyLiveClasses {...student} />;
export const TeacherOnlineClassScreen = () => <MyLiveClasses {...teacher} />;

/**
 * The props are the viewer itself, spread by the two screens above. Students and teachers send the
 * same query with the same variables, so nothing here tells the server which role is asking.
 */
function MyLiveClasses(viewer: Viewer) {
  const asked = useAsk({ query: GET_MY_LIVE_CLASSES, variables: { filters: { limit: 100 } } });
  return <LiveClasses viewer={viewer} asked={asked} sessions={asked.data?.myLiveClasses.sessions ?? []} />;
}

/**
 * The filters and the summary numbers work on the sessions in this one answer, which is asked for
 * with a limit of 150. They are not totals from the server.
 */
export function PrincipalLiveClassScreen() {
  const asked = useAsk({ query: LIVE_CLASS_LEDGER, variables: { filters: { limit: 150 } } });
  return <LiveClasses viewer={principal} asked={asked} sessions={asked.data?.liveClassLedger.sessions ?? []} />;
}

type LiveClassesProps = {
  viewer: Viewer;
  asked: Asked;
  sessions: readonly LiveClassSessionDto[];
};

/**
 * `sessions` is empty both before an answer and after a failure, so `asked` has to come along to
 * tell these cases from a list that is really empty.
 */
function LiveClasses({ viewer, asked, sessions }: LiveClassesProps) {
  const { role, title, subtitle, summary, refused } = viewer;
  const { error, loading, refetch } = asked;
  /** True when an error came with an empty list, so that nobody knows whether there are sessions. */
  const unknown = !loading && error && !sessions.length;
  // Choosing a filter sends no request. It only narrows the rows, while the summary keeps counting
  // the full `sessions`.
  const [filter, setFilter] = useState<Filter>('All');
  // Called once for the list and not in each card: while one session is being started, the buttons
  // of the others are off as well.
  const actions = useSessionActions(refused);
  return (
    <View style={{ flex: 1, backgroundColor: Colors.background }}>
      <QuickAccessHeader
        role={role}
        title={title}
        subtitle={subtitle}
        rightAction={<Reload loading={loading} onPress={refetch} />}
      />
      <RefreshedAbove value={true}>
        <GrowingList
          list={unpaged(asked, filterSessions(sessions, filter))}
          id={(session) => session.liveClassSessionId}
          row={(session) => <LiveClassCard session={session} viewer={viewer} {...actions} />}
          empty={{ icon: Video, text: 'No classes found' }}
          top={
            <>
              {summary ? (
                <Line>
                  {summary.map(([label, status, tone]) => (
                    <SummaryBox
                      key={label}
                      label={label}
                      value={unknown ? '—' : figure(asked, count(sessions, status))}
                      tone={tone}
                    />
                  ))}
                </Line>
              ) : null}
              <ChipRow label="Status" items={CHIPS} value={filter} onSelect={setFilter} scrolls />
            </>
          }
        />
      </RefreshedAbove>
    </View>
  );
}

/**
 * This and the styles below are constants declared after the components that use them. That works
 * because they are read only when a component renders, after the module has run to its end.
 */
const CHIPS = filters.map((value) => ({ value, label: value }));

/**
 * `accessible` lets a screen reader treat the number and its label as one element instead of two
 * loose texts.
 */
const SummaryBox = ({ label, value, tone }: { label: string; value: string; tone: Tone }) => (
  <Card accessible style={{ ...box, backgroundColor: Tones[tone].bg }}>
    <Words size="2xl" bold color={Tones[tone].ink}>
      {value}
    </Words>
    <Words size="sm" strong lines={1} color={Tones[tone].ink}>
      {label}
    </Words>
  </Card>
);

/**
 * `flex: 1` gives the boxes in the row equal widths, however long their labels are.
 */
const box = {
  flex: 1,
  alignItems: 'center',
  gap: 0,
  paddingVertical: Spacing.md,
  // A narrow padding leaves room for large letters.
  paddingHorizontal: Spacing.xs,
} as const;

/**
 * The spinner takes the place of the button while loading, so the header can't ask for a second
 * reload meanwhile. Both use the same square, which keeps the header from shifting.
 */
const Reload = ({ loading, onPress }: { loading: boolean; onPress: () => unknown }) =>
  loading ? (
    <ActivityIndicator aria-label="Loading" color={Colors.textOnPrimary} style={square} />
  ) : (
    <IconButton label="Refresh" icon={RefreshCw} color={Colors.textOnPrimary} onPress={onPress} style={square} />
  );
const square = { width: 40, height: 40 };
