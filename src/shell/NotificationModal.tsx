import ArrowRight from 'lucide-react-native/icons/arrow-right';
import Bell from 'lucide-react-native/icons/bell';
import CircleAlert from 'lucide-react-native/icons/circle-alert';
import { useState } from 'react';
import { ActivityIndicator, FlatList, Pressable, Text, View } from 'react-native';
import type { ResultOf } from '@/api/graphql';
import { GET_STUDENT_NOTIFICATION } from '@/api/shared';
import { useAuth } from '@/core/auth';
import { useNow } from '@/core/clock';
import { RefreshControl } from '@/platform/RefreshControl';
import { useAsk } from '@/ui/data';
import { FailureCard } from '@/ui/ErrorScreen';
import { CloseButton, Sheet } from '@/ui/Sheet';
import { noticeAge } from '@/ui/text';
import { Colors, FontSize, FontWeight, Radius, Spacing } from '@/ui/tokens';
import { openRoute } from './openRoute';

type Notice = NonNullable<
  NonNullable<ResultOf<typeof GET_STUDENT_NOTIFICATION>['getStudentNotification']>['data']
>[number];

const PRIORITIES: Record<string, readonly [accent: string, fill: string]> = {
  high: ['#E11D48', '#FFE4E6'],
  medium: ['#D97706', '#FEF3C7'],
  low: ['#059669', '#D1FAE5'],
  normal: ['#4338CA', '#EEF2FF'],
};

const ALL_NOTICES: Record<string, string> = {
  Teacher: '/(teacherScreen)/notices',
  Staff: '/(staffScreen)/notices',
  Principal: '/(principalScreen)/notices',
  Admin: '/(adminScreen)/notices',
};
const EVERYBODYS = '/(mainScreen)/notices';

/** The latest notices for the signed-in user, asked for anew whenever the sheet opens. */
export const NotificationModal = ({ visible, onClose }: { visible: boolean; onClose: () => void }) => (
  <Sheet open={visible} onClose={onClose} atLeast={0.45} height={0.88}>
    <Notices onClose={onClose} />
  </Sheet>
);

function Notices({ onClose }: { onClose: () => void }) {
  const role = useAuth().userDetails?.role ?? '';
  const now = useNow();
  const [refreshing, setRefreshing] = useState(false);
  const { data, loading, refetch } = useAsk({ query: GET_STUDENT_NOTIFICATION, variables: { page: 1, limit: 20 } });
  const notices = data?.getStudentNotification?.data ?? [];

  async function refresh() {
    setRefreshing(true);
    await refetch().catch(() => {});
    setRefreshing(false);
  }
  function viewAll() {
    onClose();
    openRoute(Object.hasOwn(ALL_NOTICES, role) ? (ALL_NOTICES[role] as string) : EVERYBODYS);
  }
  return (
    <>
      <View style={header}>
        <View style={group}>
          <View style={{ padding: Spacing.sm, borderRadius: Radius.md, backgroundColor: Colors.primaryLight }}>
            <Bell size={20} color={Colors.primary} />
          </View>
          <Text role="heading" style={{ ...title, fontSize: FontSize.lg }}>
            Notifications
          </Text>
          {notices.length ? (
            <Text aria-label={`${notices.length} notifications`} style={count}>
              {notices.length}
            </Text>
          ) : null}
        </View>
        <View style={{ ...group, marginLeft: 'auto' }}>
          <Pressable
            role="button"
            hitSlop={8}
            onPress={viewAll}
            style={({ pressed }) => ({ ...viewAllButton, opacity: pressed ? 0.6 : 1 })}
          >
            <Text style={{ fontSize: FontSize.sm, fontWeight: FontWeight.semibold, color: Colors.primary }}>
              View all
            </Text>
            <ArrowRight size={14} color={Colors.primary} />
          </Pressable>
          <CloseButton onClose={onClose} />
        </View>
      </View>
      <FlatList
        data={notices}
        keyExtractor={(notice, at) => notice.noticeId ?? String(at)}
        renderItem={({ item }) => <NoticeCard notice={item} now={now} />}
        refreshControl={<RefreshControl refreshing={refreshing} onRefresh={refresh} tintColor={Colors.primary} />}
        contentContainerStyle={{ flexGrow: 1, gap: Spacing.md, paddingHorizontal: Spacing.base }}
        ListEmptyComponent={
          data ? (
            <Note title="No notifications" text="You're all caught up!" />
          ) : loading ? (
            <Note text="Loading…" />
          ) : (
            <FailureCard onRetry={refetch} />
          )
        }
      />
    </>
  );
}

/** What fills the sheet while there is no notice; without a title something is on its way. */
const Note = ({ title: heading, text }: { title?: string; text: string }) => (
  <View style={{ flex: 1, alignItems: 'center', justifyContent: 'center', gap: Spacing.sm, padding: Spacing.xl }}>
    {heading ? (
      <CircleAlert size={36} color={Colors.textTertiary} />
    ) : (
      <ActivityIndicator size="large" color={Colors.primary} />
    )}
    {heading ? <Text style={title}>{heading}</Text> : null}
    <Text style={{ fontSize: FontSize.base, color: Colors.textSecondary }}>{text}</Text>
  </View>
);

function NoticeCard({ notice, now }: { notice: Notice; now: Date }) {
  const priority = notice.priority?.toLowerCase() ?? '';
  const [accent, fill] = (Object.hasOwn(PRIORITIES, priority) && PRIORITIES[priority]) || ['#4338CA', '#EEF2FF'];
  return (
    <Pressable
      tabIndex={-1}
      style={({ pressed }) => ({ ...card, borderLeftColor: accent, opacity: pressed ? 0.7 : 1 })}
    >
      <View style={{ flexDirection: 'row', alignItems: 'center', gap: Spacing.sm }}>
        <View style={{ width: 8, height: 8, borderRadius: 4, backgroundColor: accent }} />
        <Text numberOfLines={1} style={{ ...title, flex: 1 }}>
          {notice.title}
        </Text>
        <Text style={{ fontSize: FontSize.xs, color: Colors.textSecondary }}>{noticeAge(notice.createdAt, now)}</Text>
      </View>
      <Text numberOfLines={2} style={{ fontSize: FontSize.base, lineHeight: 20, color: Colors.textSecondary }}>
        {notice.content}
      </Text>
      {notice.category ? (
        <Text style={{ ...pill, color: accent, backgroundColor: fill }}>{notice.category}</Text>
      ) : null}
    </Pressable>
  );
}

/** In two lines where the phone's texts are large. */
const header = { flexDirection: 'row', flexWrap: 'wrap', gap: Spacing.sm, padding: Spacing.base } as const;
const group = { flexDirection: 'row', alignItems: 'center', gap: Spacing.sm } as const;

const title = { fontSize: FontSize.md, fontWeight: FontWeight.bold, color: Colors.text } as const;

const count = {
  minWidth: 22,
  paddingHorizontal: 6,
  paddingVertical: 2,
  borderRadius: Radius.full,
  overflow: 'hidden',
  fontSize: FontSize.xs,
  fontWeight: FontWeight.bold,
  textAlign: 'center',
  color: Colors.textOnPrimary,
  backgroundColor: Colors.primary,
} as const;

const viewAllButton = {
  flexDirection: 'row',
  alignItems: 'center',
  gap: 4,
  paddingHorizontal: 10,
  paddingVertical: 6,
  borderRadius: Radius.full,
  backgroundColor: Colors.primaryLight,
} as const;

const card = {
  gap: 6,
  padding: Spacing.md,
  borderWidth: 1,
  borderLeftWidth: 4,
  borderColor: Colors.border,
  borderRadius: Radius.md,
  backgroundColor: Colors.surface,
} as const;

const pill = {
  alignSelf: 'flex-start',
  paddingHorizontal: Spacing.sm,
  paddingVertical: 3,
  borderRadius: Radius.full,
  overflow: 'hidden',
  fontSize: FontSize.xs,
  fontWeight: FontWeight.semibold,
} as const;
