/*
 * Shows the first page of notices, at most 20, under a coloured band in the colours of management.
 * `Load` runs the query and shows the waiting state; its child function then gets the answer and
 * hands the notices to a list of `NoticeCard`s. The fetch policy asks the server even if an answer
 * is cached, and pulling the list down runs the same query again through `refetch`. Later pages
 * are not asked for.
 */
import { LinearGradient } from 'expo-linear-gradient';
import Bell from 'lucide-react-native/icons/bell';
import { FlatList, View } from 'react-native';
import type { ResultOf } from '@/api/graphql';
import { GET_FILTERED_STUDENT_NOTICES } from '@/api/shared';
import { shortDay } from '@/calendar/months';
import { readInstant } from '@/calendar/NepaliDate';
import { Card, Column, Line } from '@/ui/Card';
import { Load, Waiting } from '@/ui/data';
import { Placeholder } from '@/ui/Placeholder';
import { ReloadControl } from '@/ui/ReloadControl';
import { Colors, Radius, RoleColors, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { useTabEnd } from './AppTabBar';

type Answer = ResultOf<typeof GET_FILTERED_STUDENT_NOTICES>;
/**
 * The answer and its `data` may both be null, so each level is stripped of null before `[number]`
 * takes the type of one entry. The type follows the query when its fields change.
 */
type Notice = NonNullable<NonNullable<Answer['getFilteredStudentNotices']>['data']>[number];

/**
 * Read once when the module loads, as this tab serves a single role.
 */
const { primary, gradient } = RoleColors.Management;

/** The school's latest notices, to read. */
export function ManagementNoticesTab() {
  // Takes the place of the general padding at the lower edge of the list, so that the last card
  // can be scrolled clear of the tab bar.
  const paddingBottom = useTabEnd();
  return (
    <View style={{ flex: 1, backgroundColor: Colors.background }}>
      <LinearGradient colors={gradient} start={{ x: 0, y: 0 }} end={{ x: 1, y: 1 }} style={band}>
        <Line>
          <Bell size={20} color="rgba(255, 255, 255, 0.9)" />
          <Words heading size="xl" bold color={Colors.textOnPrimary}>
            Notices
          </Words>
        </Line>
      </LinearGradient>
      <Load
        query={GET_FILTERED_STUDENT_NOTICES}
        variables={{ page: 1, limit: 20 }}
        fetchPolicy="network-only"
        waiting={<Waiting color={primary} />}
      >
        {({ getFilteredStudentNotices }, { refetch }) => (
          <FlatList
            data={getFilteredStudentNotices?.data ?? []}
            keyExtractor={(notice, at) => notice.noticeId ?? String(at)}
            renderItem={({ item }) => <NoticeCard notice={item} />}
            refreshControl={<ReloadControl reload={refetch} color={primary} />}
            contentContainerStyle={{ flexGrow: 1, gap: Spacing.md, padding: Spacing.base, paddingBottom }}
            ListEmptyComponent={<Placeholder icon={Bell} text="No notices available" />}
          />
        )}
      </Load>
    </View>
  );
}

/**
 * A notice without content loses that row altogether, while the row of the date stays even when it
 * is empty. Long titles are cut after two lines and contents after three.
 */
function NoticeCard({ notice: { title, content, createdAt } }: { notice: Notice }) {
  // Can come back empty, so the result is tested before `shortDay` formats it.
  const created = readInstant(createdAt);
  return (
    <Card style={{ padding: 14, borderRadius: 14 }}>
      <Line top gap="md">
        <View style={{ width: 8, height: 8, marginTop: 6, borderRadius: 4, backgroundColor: primary }} />
        <Column gap={4}>
          <Words bold lines={2}>
            {title}
          </Words>
          {content ? (
            <Words quiet lines={3} style={{ fontSize: 13, lineHeight: 18 }}>
              {content}
            </Words>
          ) : null}
          <Words size="xs" quiet>
            {created ? shortDay(created) : ''}
          </Words>
        </Column>
      </Line>
    </Card>
  );
}

const band = { padding: Spacing.lg, borderBottomLeftRadius: Radius['2xl'], borderBottomRightRadius: Radius['2xl'] };
