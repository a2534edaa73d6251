/*
 * Lists the school's examinations for administrators, once as routines with their dates and once
 * as results with their deadlines. Both screens hand their words and an `end` function to one
 * shared list, which asks the server and draws a card for each examination. What differs between
 * them is therefore passed in as props, and a change to the query or the cards affects both.
 */
import CalendarCheck from 'lucide-react-native/icons/calendar-check';
import ChartColumn from 'lucide-react-native/icons/chart-column';
import ClipboardList from 'lucide-react-native/icons/clipboard-list';
import type { ResultOf } from '@/api/graphql';
import { ModuleHeader } from '@/common/headers/ModuleHeader';
import { Answered, explain, figure, useAsk, Waiting } from '@/data/ask';
import type { Icon } from '@/ui/Button';
import { Card, EmptyCard } from '@/ui/Card';
import { IconTitle } from '@/ui/IconTitle';
import { Page } from '@/ui/Page';
import { RoleColors } from '@/ui/tokens';
import { FIND_ALL_EXAMS } from './documents';

const { primary, light } = RoleColors.Admin;

/**
 * One examination as the query returns it. Each `NonNullable` strips a level that may be null, and
 * `[number]` picks the element of the list.
 */
type Exam = NonNullable<NonNullable<ResultOf<typeof FIND_ALL_EXAMS>['findAllExams']>['exams']>[number];

type ListProps = {
  title: string;
  icon: Icon;
  failure: string;
  none: string;
  /** Gives the text that follows the type of the examination, such as its dates. */
  end: (exam: Exam) => string;
  /** The title of a card with the number of examinations. Without it, there is no such card. */
  counted?: string;
};

/** The first 30 examinations of the school. */
function AdminExamList({ title, icon, failure, none, end, counted }: ListProps) {
  // Only this page is asked for, so the card with the count tells how many examinations were
  // loaded, not how many the school has.
  const asked = useAsk({ query: FIND_ALL_EXAMS, variables: { input: { page: 1, limit: 30 } }, whole: true });
  // The list is empty while loading and after a failure too, so its length alone doesn't prove
  // that there are no examinations. "No data available" is therefore decided inside `Answered`.
  const exams = asked.data?.findAllExams.exams ?? [];
  return (
    <Page header={<ModuleHeader kicker="School Admin" title={title} />} reload={asked.refetch} gap="md">
      {counted ? (
        <Row
          icon={ChartColumn}
          title={counted}
          text={asked.loading ? 'Loading...' : `${figure(asked, exams.length)} exam records`}
        />
      ) : null}
      <Answered
        asked={asked}
        card
        waiting={<Waiting />}
        failure={{ title: failure, text: explain(asked.error, 'Please try again.') }}
      >
        {() =>
          exams.length ? (
            exams.map((exam) => (
              <Row
                key={exam.examId}
                icon={ClipboardList}
                title={exam.examName || 'Exam'}
                text={`${exam.examType || 'Examination'}${end(exam)}`}
              />
            ))
          ) : (
            <EmptyCard icon={icon} title="No data available" text={none} />
          )
        }
      </Answered>
    </Page>
  );
}

/**
 * Used for the count as well as for the examinations, so that both look alike.
 */
const Row = ({ icon, title, text }: { icon: Icon; title: string; text: string }) => (
  <Card>
    <IconTitle icon={icon} tone={[light, primary]} title={title} text={text} />
  </Card>
);

/**
 * `end` brings its own " - ", since the list joins it directly to the type: "Final" becomes "Final
 * - 2025-06-02 to 2025-06-10". If either date is missing, neither is shown.
 */
export const AdminExamRoutineScreen = () => (
  <AdminExamList
    title="Exam Routine"
    icon={CalendarCheck}
    failure="Could not load routines"
    none="No exam routine records are available right now."
    end={({ examStartDate, examEndDate }) =>
      examStartDate && examEndDate ? ` - ${examStartDate} to ${examEndDate}` : ''
    }
  />
);

/**
 * Without a deadline just the type remains, or "Examination" if that is missing too. `counted`
 * adds the card with the number on top.
 */
export const AdminResultScreen = () => (
  <AdminExamList
    title="Results"
    icon={ClipboardList}
    failure="Could not load result data"
    none="No result exam records are available right now."
    end={({ submissionDeadline }) => (submissionDeadline ? ` - Deadline ${submissionDeadline}` : '')}
    counted="Result Exams"
  />
);
