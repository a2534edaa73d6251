import { GET_ALL_SCHOOL_NOTICES, GET_FILTERED_STUDENT_NOTICES } from '@/api/shared';
import { GET_NOTIFICATION_WITH_STATUS } from '@/common/documents';
import { useTooLong } from '@/core/clock';
import { mayAddEvents } from '@/core/roles';
import { type Question, useAsk } from '@/data/ask';

/** Whoever adds events to the calendar also writes notices, and reads all of them. */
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
  /** Reads the notices of the whole school above the news. */
  editor: boolean;
  /** Otherwise reads the notices meant for them; without it none. */
  own?: boolean;
  fetchPolicy?: Question<unknown, never>['fetchPolicy'];
};
const FIRST = { page: 1, limit: 20 };

/** The news of a day, with the school's notices above them for those who read these here. */
export function useDayNews(date: string, { editor, own = false, fetchPolicy }: Reader) {
  const common = { whole: true, fetchPolicy } as const;
  const news = useAsk({ query: GET_NOTIFICATION_WITH_STATUS, variables: { date }, orNull: true, ...common });
  const all = useAsk({ query: GET_ALL_SCHOOL_NOTICES, variables: FIRST, skip: !editor, ...common });
  const mine = useAsk({ query: GET_FILTERED_STUDENT_NOTICES, variables: FIRST, skip: editor || !own, ...common });

  const found = all.data?.notices.data ?? mine.data?.getFilteredStudentNotices.data ?? [];
  const { notifiedNews, sentNews } = news.data?.getNotificationWithStatus ?? {};
  const items = [...(notifiedNews ?? []), ...(sentNews ?? [])];
  const notices = editor ? all : own ? mine : undefined;
  // The notices stand above the news, so both come together, unless one of them hangs.
  const waiting = [news, notices].some((one) => one && !one.data && !one.failed);
  const isLate = useTooLong(waiting);
  return {
    entries:
      waiting && !isLate
        ? []
        : [...found.map(fromNotice), ...items.map((item): NewsListEntry => ({ ...item, kind: 'news' }))],
    news,
    /** How the notices are doing; nothing for those who read none here. */
    notices,
    /** Everything has come: without entries there are none. */
    complete: !!news.data && (!notices || !!notices.data),
  };
}
