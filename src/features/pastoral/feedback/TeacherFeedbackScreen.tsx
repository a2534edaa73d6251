/*
 * Shows a teacher the feedback of the whole school, one page at a time. `useSchoolFeedback` keeps
 * the chosen category and search text and asks for the rows; the search field and the category
 * choice both report to its `filter`, and the list that comes back feeds the total, the page
 * number and the cards. The cards get no `onReopen`, so no change to a feedback starts from here.
 */
import Info from 'lucide-react-native/icons/info';
import MessageSquare from 'lucide-react-native/icons/message-square';
import { View } from 'react-native';
import { TEACHER_GET_ALL_FEEDBACKS, TEACHER_GET_FEEDBACK_CATEGORIES } from '@/api/teacher';
import { Card, Edge, Line } from '@/ui/Card';
import { Page } from '@/ui/Page';
import { Pill } from '@/ui/Pill';
import { Placeholder } from '@/ui/Placeholder';
import { Colors, RoleColors, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { FeedbackCard } from './FeedbackCard';
import { CategoryFilter, PageSearch, RowPage, totalText, useSchoolFeedback } from './pages';

const color = RoleColors.Teacher.primary;

/** The feedback of parents, for teachers, who can only read it. */
export function TeacherFeedbackScreen() {
  // `categoryId` is the choice after a check: it turns into an empty text when the loaded
  // categories do not contain it, so the filter, the query and the text for an empty list agree.
  // `filter` merges its argument into the earlier choices, so a new search keeps the category.
  const { list, categories, categoryId, search, filter } = useSchoolFeedback(
    TEACHER_GET_ALL_FEEDBACKS,
    TEACHER_GET_FEEDBACK_CATEGORIES,
  );
  // `reload` asks for the feedback again, not for the categories.
  return (
    <Page reload={list.refetch} gap="md">
      <Card style={{ backgroundColor: Tones.emerald.bg }}>
        <Edge color={color} />
        <Line top>
          <View style={{ width: 18 }}>
            <Info size={18} color={color} />
          </View>
          <Words size="sm" color={Tones.emerald.ink}>
            View all feedback submitted by parents. This is a read-only view. Contact the principal to take action on
            specific feedback.
          </Words>
        </Line>
      </Card>
      <PageSearch placeholder="Search feedbacks…" onSearch={(text) => filter({ search: text })} />
      <CategoryFilter
        categories={categories}
        value={categoryId}
        onSelect={(chosen) => filter({ categoryId: chosen })}
      />
      <Line apart>
        <Pill icon={MessageSquare} text={`${totalText(list)} total`} colors={[color, Colors.textOnPrimary]} />
        {list.pages > 1 ? <Words size="sm" quiet>{`Page ${list.number} of ${list.pages}`}</Words> : null}
      </Line>
      <RowPage
        list={list}
        short
        waiting={<Placeholder text="Loading feedbacks…" />}
        empty={{
          icon: MessageSquare,
          title: 'No Feedbacks',
          text:
            search || categoryId ? 'No feedbacks match your current filter.' : 'No feedback has been submitted yet.',
        }}
      >
        {(feedback) => <FeedbackCard key={feedback.feedbackId} feedback={feedback} reader="teacher" />}
      </RowPage>
    </Page>
  );
}
