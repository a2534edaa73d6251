import { LinearGradient } from 'expo-linear-gradient';
import Bell from 'lucide-react-native/icons/bell';
import { View } from 'react-native';
import { englishDate } from '@/calendar/written';
import { ManagementHeader } from '@/common/headers/roleHeaders';
import { GrowingList, unpaged } from '@/ui/GrowingList';
import { IconWords } from '@/ui/IconWords';
import { Colors, Radius, RoleColors, Spacing } from '@/ui/tokens';
import { PlainNoticeCard } from './PlainNoticeCard';
import { type Notice, noticeId, useNotices } from './useNotices';

const { primary, gradient } = RoleColors.Management;

const look = { id: noticeId, color: primary, empty: { icon: Bell, title: 'No notices available' } };
const card = ({ title, content, createdAt }: Notice, lines?: number) => (
  <PlainNoticeCard dot title={title} content={content} lines={lines} note={createdAt ? englishDate(createdAt) : ''} />
);

export function ManagementNoticesScreen() {
  const list = useNotices({ page: 1, limit: 30 }, 'network-only');
  const count = list.rows.length;
  return (
    <View style={{ flex: 1, backgroundColor: Colors.background }}>
      <ManagementHeader title="Notices" subtitle={list.data && `${count} notice${count === 1 ? '' : 's'}`} />
      <GrowingList {...look} list={unpaged(list, list.rows)} row={(notice) => card(notice)} />
    </View>
  );
}

/** The same as a tab, in short. */
export function ManagementNoticesTab() {
  const list = useNotices({ page: 1, limit: 20 }, 'network-only');
  return (
    <View style={{ flex: 1, backgroundColor: Colors.background }}>
      <LinearGradient colors={gradient} start={{ x: 0, y: 0 }} end={{ x: 1, y: 1 }} style={band}>
        <IconWords icon={Bell} tint={'rgba(255, 255, 255, 0.9)'} heading size="xl" bold color={Colors.textOnPrimary}>
          Notices
        </IconWords>
      </LinearGradient>
      <GrowingList {...look} list={unpaged(list, list.rows)} row={(notice) => card(notice, 3)} />
    </View>
  );
}

const band = { padding: Spacing.lg, borderBottomLeftRadius: Radius['2xl'], borderBottomRightRadius: Radius['2xl'] };
