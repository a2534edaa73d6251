import { LinearGradient } from 'expo-linear-gradient';
import Bell from 'lucide-react-native/icons/bell';
import { useState } from 'react';
import { ActivityIndicator, FlatList, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { ResultOf } from '@/api/graphql';
import { GET_FILTERED_STUDENT_NOTICES } from '@/api/shared';
import { shortDay } from '@/calendar/months';
import { readInstant } from '@/calendar/NepaliDate';
import { RefreshControl } from '@/platform/RefreshControl';
import { useAsk } from '@/ui/data';
import { ErrorScreen } from '@/ui/ErrorScreen';
import { Colors, FontSize, FontWeight, Radius, RoleColors, Shadow, Spacing } from '@/ui/tokens';

type Answer = ResultOf<typeof GET_FILTERED_STUDENT_NOTICES>;
type Notice = NonNullable<NonNullable<Answer['getFilteredStudentNotices']>['data']>[number];

const { primary, gradient } = RoleColors.Management;

/** The school's latest notices, to read. */
export function ManagementNoticesTab() {
  const { bottom } = useSafeAreaInsets();
  const [refreshing, setRefreshing] = useState(false);
  const { data, loading, refetch } = useAsk({
    query: GET_FILTERED_STUDENT_NOTICES,
    variables: { page: 1, limit: 20 },
    fetchPolicy: 'network-only',
  });
  const notices = data?.getFilteredStudentNotices?.data ?? [];

  async function refresh() {
    setRefreshing(true);
    await refetch().catch(() => {});
    setRefreshing(false);
  }
  return (
    <View style={{ flex: 1, backgroundColor: Colors.background }}>
      <LinearGradient colors={gradient} start={{ x: 0, y: 0 }} end={{ x: 1, y: 1 }} style={band}>
        <Bell size={20} color="rgba(255, 255, 255, 0.9)" />
        <Text
          role="heading"
          style={{ fontSize: FontSize.xl, fontWeight: FontWeight.extraBold, color: Colors.textOnPrimary }}
        >
          Notices
        </Text>
      </LinearGradient>
      {data ? (
        <FlatList
          data={notices}
          keyExtractor={(notice, at) => notice.noticeId ?? String(at)}
          renderItem={({ item }) => <NoticeCard notice={item} />}
          refreshControl={
            notices.length ? (
              <RefreshControl refreshing={refreshing} onRefresh={refresh} tintColor={primary} colors={[primary]} />
            ) : undefined
          }
          contentContainerStyle={{ gap: Spacing.md, padding: Spacing.base, paddingBottom: 100 + bottom }}
          ListEmptyComponent={
            <View style={{ alignItems: 'center', gap: Spacing.md, paddingTop: 100 }}>
              <Bell size={40} color={Colors.textTertiary} />
              <Text style={{ fontSize: FontSize.md, color: Colors.textSecondary }}>No notices available</Text>
            </View>
          }
        />
      ) : loading ? (
        <ActivityIndicator aria-label="Loading" size="large" color={primary} style={{ marginTop: 60 }} />
      ) : (
        <ErrorScreen onRetry={refetch} text="No notices available" />
      )}
    </View>
  );
}

function NoticeCard({ notice: { title, content, createdAt } }: { notice: Notice }) {
  const created = readInstant(createdAt);
  return (
    <View style={card}>
      <View style={{ width: 8, height: 8, marginTop: 6, borderRadius: 4, backgroundColor: primary }} />
      <View style={{ flex: 1, gap: 4 }}>
        <Text
          numberOfLines={2}
          style={{ fontSize: FontSize.base, fontWeight: FontWeight.bold, color: Colors.textPrimary }}
        >
          {title}
        </Text>
        {content ? (
          <Text numberOfLines={3} style={{ fontSize: 13, lineHeight: 18, color: Colors.textSecondary }}>
            {content}
          </Text>
        ) : null}
        <Text style={{ fontSize: FontSize.xs, color: Colors.textTertiary }}>{created ? shortDay(created) : ''}</Text>
      </View>
    </View>
  );
}

const band = {
  flexDirection: 'row',
  alignItems: 'center',
  gap: Spacing.sm,
  padding: Spacing.lg,
  borderBottomLeftRadius: Radius['2xl'],
  borderBottomRightRadius: Radius['2xl'],
} as const;

const card = {
  ...Shadow.sm,
  flexDirection: 'row',
  gap: Spacing.md,
  padding: 14,
  borderRadius: 14,
  backgroundColor: Colors.surface,
} as const;
