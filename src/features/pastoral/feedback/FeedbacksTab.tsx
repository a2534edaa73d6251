/*
 * Shows the school's feedback with a search box, a category filter and page numbers. Both controls
 * pass their change to `filter`, and the list from the same hook supplies the rows, the total and
 * the page shown in the pill. Each card gets `reopen`, which sends the change of status and can
 * load the list again to see the feedback as the server has it.
 */
import MessageSquare from 'lucide-react-native/icons/message-square';
import {
  PRINCIPAL_CHANGE_FEEDBACK_STATUS,
  PRINCIPAL_GET_ALL_FEEDBACKS,
  PRINCIPAL_GET_FEEDBACK_CATEGORIES,
} from '@/api/principal';
import { loaded } from '@/data/ask';
import { Line } from '@/ui/Card';
import { Page } from '@/ui/Page';
import { Pill } from '@/ui/Pill';
import { useScreenColors } from '@/ui/palette';
import { Colors } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { FeedbackCard } from './FeedbackCard';
import { CategoryFilter, PageSearch, RowPage, totalText, UNEXPLAINED, useReopen, useSchoolFeedback } from './pages';

/** All feedback of parents. Closed feedback can be reopened. */
export function FeedbacksTab() {
  const { primary } = useScreenColors();
  const { list, categories, categoryId, filter } = useSchoolFeedback(
    PRINCIPAL_GET_ALL_FEEDBACKS,
    PRINCIPAL_GET_FEEDBACK_CATEGORIES,
  );
  // The last argument loads the list again with its current filters and returns the rows of the
  // answer. They come from the answer itself, because `list` in this closure still holds the rows
  // of the earlier render.
  const reopen = useReopen(
    PRINCIPAL_CHANGE_FEEDBACK_STATUS,
    { done: ['Success', 'Status updated'], refused: ['Error', UNEXPLAINED] },
    async () => (await loaded(list.refetch())).getAllFeedbacks.feedbacks,
  );
  // '…' means that the total isn't known yet, so the line reads "Loading…" and not "… feedbacks".
  // After that, '1' gives "1 feedback" and '0' gives "0 feedbacks".
  const total = totalText(list);
  return (
    <Page reload={list.refetch} gap="md">
      <PageSearch placeholder="Search feedbacks…" onSearch={(search) => filter({ search })} />
      <CategoryFilter
        categories={categories}
        value={categoryId}
        onSelect={(chosen) => filter({ categoryId: chosen })}
      />
      <Line apart>
        <Words strong aria-live="polite">
          {total === '…' ? 'Loading…' : `${total} feedback${total === '1' ? '' : 's'}`}
        </Words>
        <Pill text={`Page ${list.number}/${list.pages}`} colors={[primary, Colors.textOnPrimary]} />
      </Line>
      <RowPage
        list={list}
        empty={{ icon: MessageSquare, title: 'No Feedbacks', text: 'No feedbacks match the current filter.' }}
      >
        {(feedback) => <FeedbackCard key={feedback.feedbackId} feedback={feedback} reader="office" onReopen={reopen} />}
      </RowPage>
    </Page>
  );
}
