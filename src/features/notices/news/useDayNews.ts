import { GET_ALL_SCHOOL_NOTICES, GET_FILTERED_STUDENT_NOTICES } from '@/api/shared';
import { GET_NOTIFICATION_WITH_STATUS } from '@/common/documents';
import { useTooLong } from '@/core/clock';
import { mayAddEvents } from '@/core/roles';
import { type Question, useAsk } from '@/data/ask';

/** Whether a role writes notices and reads all of them. Those are the roles that also add events to the calendar. */
export const isNoticeEditor = mayAddEvents;

type Text = string | null;
export type NewsListEntry = {
  kind: 'notice' | 'news';
  title: Text;
  content: Text;
  updatedAt: string | number | null;
  category?: Text;
  priority?: Text;
  sourceUrl?: Text;
};

type NoticeText = Pick<NewsListEntry, 'title' | 'content' | 'category' | 'priority'> & {
  createdAt: NewsListEntry['updatedAt'];
};
const fromNotice = ({ title, content, category, priority, createdAt }: NoticeText): NewsListEntry => ({
  kind: 'notice',
  title,
  content,
  category,
  priority,
  updatedAt: createdAt,
});

type Reader = {
  /** Also loads the latest notices of the whole school. */
  editor: boolean;
  /** Also loads the notices that are meant for the person. Has no effect for an editor, who gets all notices. */
  own?: boolean;
  fetchPolicy?: Question<unknown, never>['fetchPolicy'];
};
const FIRST = { page: 1, limit: 20 };

/** Loads the news of a day, and for some people the notices that are listed above them. */
export function useDayNews(date: string, { editor, own = false, fetchPolicy }: Reader) {
  const common = { whole: true, fetchPolicy } as const;
  const news = useAsk({ query: GET_NOTIFICATION_WITH_STATUS, variables: { date }, orNull: true, ...common });
  const all = useAsk({ query: GET_ALL_SCHOOL_NOTICES, variables: FIRST, skip: !editor, ...common });
  const mine = useAsk({ query: GET_FILTERED_STUDENT_NOTICES, variables: FIRST, skip: editor || !own, ...common });

  const found = all.data?.notices.data ?? mine.data?.getFilteredStudentNotices.data ?? [];
  const { notifiedNews, sentNews } = news.data?.getNotificationWithStatus ?? {};
  const items = [...(notifiedNews ?? []), ...(sentNews ?? [])];
  const notices = editor ? all : own ? mine : undefined;
  // Notices and news are shown together, since late notices would move the news down. If one takes too long, the other is shown alone.
  const waiting = [news, notices].some((one) => one && !one.data && !one.failed);
  const isLate = useTooLong(waiting);
  return {
    entries:
      waiting && !isLate
        ? []
        : [...found.map(fromNotice), ...items.map((item): NewsListEntry => ({ ...item, kind: 'news' }))],
    news,
    /** The answer with the notices; undefined for people who see none here. */
    notices,
    /** True when both answers have come, so that an empty list means that there is nothing. */
    complete: !!news.data && (!notices || !!notices.data),
  };
}
