import AlertCircle from 'lucide-react-native/icons/alert-circle';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { Pressable, Text, View } from 'react-native';
import { useNow } from '@/core/clock';
import { noticeAge } from '@/ui/text';
import { Colors, FontSize, FontWeight, Radius, Spacing, tint } from '@/ui/tokens';
import { openRoute } from '../openRoute';
import { HOME_TONES, priorityTone } from './homeTile';
import { Answered, type Asked, card, Edge, EmptyCard, Section, TonePill } from './sections';

type HomeNotice = {
  noticeId?: string | null;
  title: string | null;
  content: string | null;
  priority: string | null;
  createdAt: string | number | null;
};

type HomeNoticeBoardProps = {
  asked: Asked;
  notices: readonly HomeNotice[];
  color: string;
  seeAllRoute: string;
  onNotice?: () => void;
  /** What stands there when they could not be loaded, in place of the usual words. */
  failure?: string;
};

/** The three latest notices. */
export const HomeNoticeBoard = ({ asked, notices, color, seeAllRoute, onNotice, failure }: HomeNoticeBoardProps) => (
  <Section
    title="Notice Board"
    busy={asked.loading && !!asked.data}
    right={
      <Pressable
        role="link"
        aria-label="See all notices"
        hitSlop={10}
        onPress={() => openRoute(seeAllRoute)}
        style={({ pressed }) => ({
          flexDirection: 'row',
          alignItems: 'center',
          paddingVertical: Spacing.xs,
          paddingLeft: Spacing.md,
          paddingRight: Spacing.sm,
          borderRadius: Radius.full,
          backgroundColor: tint(color, '12'),
          opacity: pressed ? 0.6 : 1,
        })}
      >
        <Text style={{ fontSize: FontSize.base, fontWeight: FontWeight.semibold, color }}>See all</Text>
        <ChevronRight size={16} color={color} />
      </Pressable>
    }
  >
    <Answered asked={asked} color={color} failure={{ text: failure }}>
      {notices.length ? (
        notices
          .slice(0, 3)
          .map((notice, at) => <NoticeCard key={notice.noticeId ?? at} notice={notice} onPress={onNotice} />)
      ) : (
        <EmptyCard icon={AlertCircle} title="No notices available" />
      )}
    </Answered>
  </Section>
);

function NoticeCard({ notice, onPress }: { notice: HomeNotice; onPress?: () => void }) {
  const tone = priorityTone(notice.priority);
  const age = noticeAge(notice.createdAt, useNow());
  return (
    <Pressable
      role={onPress ? 'button' : undefined}
      onPress={onPress}
      style={({ pressed }) => ({
        ...card,
        gap: 6,
        padding: Spacing.md,
        paddingLeft: Spacing.base,
        opacity: pressed ? 0.7 : 1,
      })}
    >
      <Edge color={HOME_TONES[tone].icon} width={4} />
      <View style={{ flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' }}>
        <TonePill tone={tone} text={notice.priority || 'Notice'} />
        <Text style={{ fontSize: FontSize.xs, color: Colors.textSecondary }}>{age}</Text>
      </View>
      <Text numberOfLines={1} style={{ fontSize: FontSize.md, fontWeight: FontWeight.bold, color: Colors.text }}>
        {notice.title}
      </Text>
      <Text numberOfLines={2} style={{ fontSize: FontSize.base, lineHeight: 20, color: Colors.textSecondary }}>
        {notice.content}
      </Text>
    </Pressable>
  );
}
