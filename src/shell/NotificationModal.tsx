/*
 * Shows the newest 20 notices in a sheet, with a way to the full list. `NotificationModal` only
 * frames the sheet; `Notices` asks the server, and its one `asked` object feeds the counter, the
 * list, the pull to reload and the messages about loading or failure. The "View all" button closes
 * the sheet and opens the notices screen that belongs to the user's role.
 */
import ArrowRight from 'lucide-react-native/icons/arrow-right';
import Bell from 'lucide-react-native/icons/bell';
import CircleAlert from 'lucide-react-native/icons/circle-alert';
import { View } from 'react-native';
import type { ResultOf } from '@/api/graphql';
import { GET_STUDENT_NOTIFICATION } from '@/api/shared';
import { openRoute, type Route } from '@/common/openRoute';
import { priorityTone } from '@/common/priority';
import { noticeAge } from '@/common/words';
import { useAuth } from '@/core/auth';
import { useNow } from '@/core/clock';
import { Answered, Outdated, useAsk } from '@/data/ask';
import { Card, Line } from '@/ui/Card';
import { IconSquare } from '@/ui/IconRows';
import { NOTE_ROOM, PageNotes } from '@/ui/Note';
import { Pill } from '@/ui/Pill';
import { Placeholder } from '@/ui/Placeholder';
import { Press } from '@/ui/Press';
import { ReloadControl } from '@/ui/ReloadControl';
import { CloseButton, Sheet } from '@/ui/Sheet';
import { FlatList } from '@/ui/scrolling';
import { Colors, pairOf, Radius, Spacing, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';

/**
 * Derived from the query, with null removed at the levels that may lack a value, so that the cards
 * can't drift from the fields asked for.
 */
type Notice = NonNullable<
  NonNullable<ResultOf<typeof GET_STUDENT_NOTIFICATION>['getStudentNotification']>['data']
>[number];

/**
 * The keys must match the role exactly, capitals included. A role that isn't listed here gets the
 * route of the main screens in `viewAll`.
 */
const ALL_NOTICES = new Map<string, Route>([
  ['Teacher', '/(teacherScreen)/notices'],
  ['Staff', '/(staffScreen)/notices'],
  ['Principal', '/(principalScreen)/notices'],
  ['Admin', '/(adminScreen)/notices'],
]);

/** The sheet with the latest notices for the signed-in user. It asks for them each time it opens. */
export const NotificationModal = ({ visible, onClose }: { visible: boolean; onClose: () => void }) => (
  <Sheet title="Notifications" titled={false} open={visible} onClose={onClose} fixed height={0.88}>
    <Notices onClose={onClose} />
  </Sheet>
);

function Notices({ onClose }: { onClose: () => void }) {
  // Without user details the role is an empty string, which has no entry in `ALL_NOTICES` and so
  // leads to the main screens.
  const role = useAuth().userDetails?.role ?? '';
  const asked = useAsk({ query: GET_STUDENT_NOTIFICATION, variables: { page: 1, limit: 20 } });
  // Before the first answer this is an empty list, so the list shows its `ListEmptyComponent`.
  // `Answered` in there tells waiting and failure from an answer that truly has no notices. Once
  // there are notices that component is gone, which is why `Outdated` is rendered separately, and
  // only then. The counter gives the number of loaded notices, so it can't tell of more than the
  // 20 asked for.
  const notices = asked.data?.getStudentNotification.data ?? [];

  // Closes the sheet before navigating, so that it doesn't stay open over the new screen. For
  // "Teacher" the route is `/(teacherScreen)/notices`; for "Student" the map has nothing and
  // `/(mainScreen)/notices` opens.
  function viewAll() {
    onClose();
    const own = ALL_NOTICES.get(role);
    if (own) openRoute(own);
    else openRoute('/(mainScreen)/notices');
  }
  return (
    <>
      {/* Wraps into two lines on phones with large texts. */}
      <Line wrap style={{ padding: Spacing.base }}>
        <IconSquare icon={Bell} tone="indigo" />
        <Words heading size="lg" bold>
          Notifications
        </Words>
        {notices.length ? (
          <View accessible aria-label={`${notices.length} notifications`}>
            <Pill small text={String(notices.length)} colors={[Colors.primary, Colors.textOnPrimary]} />
          </View>
        ) : null}
        <Line style={{ marginLeft: 'auto' }}>
          <Press role="button" hitSlop={8} onPress={viewAll} style={({ pressed }) => ({ opacity: pressed ? 0.6 : 1 })}>
            <Line style={viewAllButton}>
              <Words size="sm" strong color={Colors.primary}>
                View all
              </Words>
              <ArrowRight size={14} color={Colors.primary} />
            </Line>
          </Press>
          <CloseButton onClose={onClose} />
        </Line>
      </Line>
      <View style={{ flexGrow: 1, flexShrink: 1 }}>
        <FlatList
          tabIndex={0}
          data={notices}
          keyExtractor={(notice, at) => notice.noticeId ?? String(at)}
          renderItem={({ item }) => <NoticeCard notice={item} />}
          refreshControl={<ReloadControl reload={asked.refetch} />}
          contentContainerStyle={{
            flexGrow: 1,
            gap: Spacing.md,
            paddingHorizontal: Spacing.base,
            paddingBottom: NOTE_ROOM,
          }}
          ListEmptyComponent={
            <Answered card asked={asked} waiting={<Placeholder text="Loading…" />}>
              {() => <Placeholder icon={CircleAlert} title="No notifications" text="You're all caught up!" />}
            </Answered>
          }
        />
        {notices.length ? <Outdated asked={asked} /> : null}
        <PageNotes bottom={0} />
      </View>
    </>
  );
}

/**
 * `useNow` is called within the JSX below. It is a hook, so that element must be rendered each
 * time: under a condition it would break the order of hooks.
 */
function NoticeCard({ notice: { title, content, category, priority, createdAt } }: { notice: Notice }) {
  // One tone, chosen by the priority, colours the left edge, the dot and the category pill, so the
  // three agree.
  const tone = priorityTone(priority, 'indigo');
  const { icon: accent } = Tones[tone];
  return (
    <Card
      framed
      style={{ gap: 6, padding: Spacing.md, borderLeftWidth: 4, borderLeftColor: accent, borderRadius: Radius.md }}
    >
      <Line>
        <View style={{ width: 8, height: 8, borderRadius: 4, backgroundColor: accent }} />
        <Words size="md" bold lines={2} style={{ flex: 1 }}>
          {title}
        </Words>
        <Words size="xs" quiet>
          {noticeAge(createdAt, useNow())}
        </Words>
      </Line>
      <Words quiet lines={2} style={{ lineHeight: 20 }}>
        {content}
      </Words>
      {category ? <Pill small text={category} colors={pairOf(tone)} style={{ alignSelf: 'flex-start' }} /> : null}
    </Card>
  );
}

/**
 * Sits on a `Line` inside the `Press`, whose own style only handles the fading while pressed.
 */
const viewAllButton = {
  gap: 4,
  paddingHorizontal: 10,
  paddingVertical: 6,
  borderRadius: Radius.full,
  backgroundColor: Colors.primaryLight,
} as const;
