/*
 * Gives a parent one page with today's notice, a button for new feedback, and the list of what
 * they sent before. Two sets of categories are used: those open today go to the form, and those of
 * the other query go to the filter above the list, so old feedback can be found in a category that
 * is closed today. The page waits for today's categories, while the list shows its own waiting and
 * empty states. The form stands beside the page and is opened and closed through `writing`.
 */
import Calendar from 'lucide-react-native/icons/calendar';
import MessageSquare from 'lucide-react-native/icons/message-square';
import Send from 'lucide-react-native/icons/send';
import { useState } from 'react';
import {
  CHANGE_FEEDBACK_STATUS,
  GET_ACTIVE_FEEDBACK_CATEGORIES,
  GET_FEEDBACK_CATEGORIES,
  MINE_FEEDBACK,
} from '@/api/parent';
import { nepaliDay } from '@/calendar/written';
import { useToday } from '@/core/clock';
import { Answered, loaded, useAsk } from '@/data/ask';
import { useNumberedPages } from '@/data/numbered';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { IconTitle } from '@/ui/IconTitle';
import { Page } from '@/ui/Page';
import { Pill } from '@/ui/Pill';
import { Placeholder } from '@/ui/Placeholder';
import { Section } from '@/ui/Section';
import { RoleColors, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { FeedbackCard } from './FeedbackCard';
import { FeedbackForm } from './FeedbackForm';
import { ALL, CategoryFilter, offered, PAGE, RowPage, useCategories, useReopen } from './pages';

/**
 * Taken once for the module, because the parent's colours are the same for every part of this
 * page.
 */
const { primary: color, light } = RoleColors.Parent;

/** A parent's own feedback with its status, and the form for a new one. */
export function ParentFeedbackApp() {
  // Today's categories. `Answered` below shows its waiting text or its failure by this answer, so
  // the title, the button and the list appear after it.
  const open = useAsk({ query: GET_ACTIVE_FEEDBACK_CATEGORIES, whole: true });
  const categories = useCategories(GET_FEEDBACK_CATEGORIES);
  // The parent's choice is kept as it was made, and the value in use is derived from it in the
  // next line. Nothing has to be reset when the categories change.
  const [chosen, choose] = useState(ALL);
  // If `offered` gives nothing for the choice, the filter falls back to ALL. The same value goes
  // to the query and to the filter row, so the marked chip fits the rows.
  const categoryId = offered(categories, chosen) || ALL;
  const list = useNumberedPages({
    query: MINE_FEEDBACK,
    filters: { categoryId, search: '' },
    // This limit and the `size` below must be equal, or the pages counted here would differ from
    // those of the server.
    page: (page) => ({ page, limit: PAGE }),
    size: PAGE,
    read: ({ mineFeedback: found }) => ({ rows: found.feedbacks, total: found.total }),
  });
  // The last argument refetches the parent's own list and returns its fresh rows, so the status
  // after a change is read from the server and not from the rows on the screen.
  const reopen = useReopen(
    CHANGE_FEEDBACK_STATUS,
    {
      done: ['Success', 'Feedback status updated!'],
      refused: ['Failed', 'Could not update status'],
      failed: ['Error', 'Something went wrong. Please try again.', 'always'],
    },
    async () => (await loaded(list.refetch())).mineFeedback.feedbacks,
  );
  const [writing, setWriting] = useState(false);
  // Refreshes the list and today's categories side by side. If one of them rejects, the whole
  // promise rejects. It serves both pulling the page and the retry button, so a retry after a
  // failure also renews the list.
  const reload = () => Promise.all([list.refetch(), open.refetch()]);

  return (
    <>
      <Answered
        asked={{ ...open, refetch: reload }}
        waiting={<Placeholder text="Loading categories..." />}
        failure={{ title: 'Error loading categories', retry: 'Retry' }}
      >
        {() => (
          <Page reload={reload} gap="md">
            <TitleCard />
            <Button label="Create New Feedback" icon={Send} onPress={() => setWriting(true)} />
            <Card style={{ backgroundColor: Tones.sky.bg }}>
              <Words strong color={Tones.sky.ink}>
                Important Information
              </Words>
              <Words size="sm" color={Tones.sky.ink} style={{ lineHeight: 20 }}>
                {DAYS_DIFFER}
              </Words>
            </Card>
            <CategoryFilter categories={categories} all={ALL} value={categoryId} onSelect={choose} />
            <Section
              title="Your Submitted Feedbacks"
              right={list.rows.length ? <Pill text={String(list.rows.length)} colors={[light, color]} /> : null}
            >
              <RowPage
                list={list}
                waiting={<Placeholder text="Loading feedbacks..." />}
                empty={{
                  icon: MessageSquare,
                  title: 'No Feedback Yet',
                  text: 'You have not submitted any feedback yet. Tap the button above to create your first feedback.',
                }}
              >
                {(feedback) => (
                  <FeedbackCard key={feedback.feedbackId} feedback={feedback} reader="parent" onReopen={reopen} />
                )}
              </RowPage>
            </Section>
          </Page>
        )}
      </Answered>
      {/* The form doesn't depend on the answers above, so that a failed reload doesn't close it. */}
      <FeedbackForm
        categories={open.data?.getActiveCategoriesForToday ?? []}
        open={writing}
        onClose={() => setWriting(false)}
      />
    </>
  );
}

/**
 * Reads today's date with `useToday` inside the component, so the date belongs to a render and
 * isn't fixed when the module loads.
 */
const TitleCard = () => (
  <Card>
    <IconTitle
      icon={MessageSquare}
      tone={[light, color]}
      heading
      title="Feedback"
      text="Share your thoughts and concerns"
    />
    <Pill icon={Calendar} text={nepaliDay(useToday())} colors={[light, color]} style={{ alignSelf: 'flex-start' }} />
  </Card>
);

/**
 * Tells parents in Nepali that the open categories can differ from day to day, that the school's
 * administration decides this, and that they can't write in a category that is off. The constant
 * may stand below the component, because it is read when the page renders, after the module has
 * loaded.
 */
const DAYS_DIFFER =
  'प्रति दिनको feedback category फरक पर्न सक्छ। स्कूलको प्रशासनले प्रत्येक दिन कुन category सक्रिय राख्ने भन्ने निर्णय गर्छन्। ' +
  'feedback category सक्रिय/असक्रिय (on/off) हुन सक्छ। यदि कुनै दिनका लागि category off गरिएको छ भने, ' +
  'अभिभावकले त्यस category मा feedback दिन सक्दैनन्।';
