/*
 * Shows notices to the management in two forms: a full screen with a count, and a tab under a
 * plain gradient heading. Both ask for the first page only and draw their rows through the same
 * card function and the same list settings. The screen shows the whole content of a notice, while
 * the tab cuts it to three lines that unfold at a tap.
 */
import Bell from 'lucide-react-native/icons/bell';
import { englishDate } from '@/calendar/written';
import { ManagementHeader } from '@/common/headers/roleHeaders';
import { RoleGradient } from '@/common/RoleGradient';
import { figure } from '@/data/ask';
import { GrowingList, unpaged } from '@/data/GrowingList';
import { IconWords } from '@/ui/IconWords';
import { Colors, Radius, RoleColors } from '@/ui/tokens';
import { PlainNoticeCard } from './PlainNoticeCard';
import { type Notice, noticeId, useNotices } from './useNotices';

const { primary, gradient } = RoleColors.Management;

const look = { id: noticeId, color: primary, empty: { icon: Bell, title: 'No notices available' } };
function card(notice: Notice, lines?: number) {
  const { title, content, createdAt } = notice;
  // A notice without a date of creation gets an empty note, which the card leaves out.
  const note = createdAt ? englishDate(createdAt) : '';
  return <PlainNoticeCard key={noticeId(notice)} dot title={title} content={content} lines={lines} note={note} />;
}

export function ManagementNoticesScreen() {
  const list = useNotices({ page: 1, limit: 30 }, 'network-only');
  // The count is a text, so it is compared with '1' below to choose between "notice" and
  // "notices".
  const count = figure(list, list.rows.length);
  return (
    <GrowingList
      {...look}
      header={<ManagementHeader title="Notices" subtitle={`${count} notice${count === '1' ? '' : 's'}`} />}
      list={unpaged(list, list.rows)}
      row={(notice) => card(notice)}
    />
  );
}

/** A short list of notices, for the management's tab. */
export function ManagementNoticesTab() {
  const list = useNotices({ page: 1, limit: 20 }, 'network-only');
  return (
    <GrowingList
      {...look}
      header={
        <RoleGradient colors={gradient} style={round}>
          <IconWords icon={Bell} heading size="xl" bold color={Colors.textOnPrimary}>
            Notices
          </IconWords>
        </RoleGradient>
      }
      list={unpaged(list, list.rows)}
      row={(notice) => card(notice, 3)}
    />
  );
}

const round = { borderBottomLeftRadius: Radius['2xl'], borderBottomRightRadius: Radius['2xl'] };
