/*
 * Draws a titled section with a link to the whole list and, below it, cards for the first three
 * notices. The caller owns the request and passes both its state and the list taken from its
 * answer. The state drives the busy sign and what Answered shows, while the list fills the cards,
 * or gives way to the empty card when it has no entries.
 */
import AlertCircle from 'lucide-react-native/icons/alert-circle';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { openRoute, type Route } from '@/common/openRoute';
import { priorityTone } from '@/common/priority';
import { WaitingCard } from '@/common/WaitingCard';
import { noticeAge } from '@/common/words';
import { useNow } from '@/core/clock';
import { Answered, type Asked } from '@/data/ask';
import { Card, Edge, EmptyCard, Line } from '@/ui/Card';
import { Pill } from '@/ui/Pill';
import { Press } from '@/ui/Press';
import { useScreenColors } from '@/ui/palette';
import { Section } from '@/ui/Section';
import { pairOf, Radius, Spacing, Tones, tint } from '@/ui/tokens';
import { Words } from '@/ui/Words';

/**
 * Nearly every field may be null, so the card needs a fallback wherever an empty text would look
 * odd.
 */
type HomeNotice = {
  /**
   * The key of the card. Without an id, the position in the list, 0 to 2, is used instead.
   */
  noticeId?: string | null;
  title: string | null;
  content: string | null;
  priority: string | null;
  createdAt: string | number | null;
};

type HomeNoticeBoardProps = {
  asked: Asked;
  notices: readonly HomeNotice[];
  seeAllRoute: Route;
  /**
   * Isn't told which notice was pressed, so all cards lead to the same place.
   */
  onNotice?: () => void;
};

/** The three latest notices. */
export function HomeNoticeBoard({ asked, notices, seeAllRoute, onNotice }: HomeNoticeBoardProps) {
  const { primary } = useScreenColors();
  // The section is busy only while data from before are being reloaded. A first load has no data
  // yet, and is left to the waiting card.
  return (
    <Section
      title="Notice Board"
      busy={asked.loading && !!asked.data}
      right={
        <Press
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
            backgroundColor: tint(primary, '12'),
            opacity: pressed ? 0.6 : 1,
          })}
        >
          <Words strong color={primary}>
            See all
          </Words>
          <ChevronRight size={16} color={primary} />
        </Press>
      }
    >
      <Answered card asked={asked} waiting={<WaitingCard />}>
        {() =>
          notices.length ? (
            notices
              .slice(0, 3)
              .map((notice, at) => <NoticeCard key={notice.noticeId ?? at} notice={notice} onPress={onNotice} />)
          ) : (
            <EmptyCard icon={AlertCircle} title="No notices available" />
          )
        }
      </Answered>
    </Section>
  );
}

function NoticeCard({ notice, onPress }: { notice: HomeNotice; onPress?: () => void }) {
  const tone = priorityTone(notice.priority);
  // The age is counted from the clock hook: a notice of 19:00 reads "1h ago" at 20:00.
  const age = noticeAge(notice.createdAt, useNow());
  return (
    <Card onPress={onPress} style={{ gap: 6, padding: Spacing.md, paddingLeft: Spacing.base }}>
      <Edge color={Tones[tone].icon} width={4} />
      <Line apart>
        <Pill small letters="capitalize" colors={pairOf(tone)} text={notice.priority || 'Notice'} />
        <Words size="xs" quiet>
          {age}
        </Words>
      </Line>
      <Words size="md" bold lines={2}>
        {notice.title}
      </Words>
      <Words quiet lines={2} style={{ lineHeight: 20 }}>
        {notice.content}
      </Words>
    </Card>
  );
}
