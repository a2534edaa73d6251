/*
 * Loads a student's assignments and shows them in two lists, with one card for work still to hand
 * in and another for work that is done. Pressing the top of a card opens the assignment's page,
 * and a pending card can also hand in the work on the spot. Each pending card calls
 * `useSubmitWork` itself, but the id of the running submission is shared, so while one card is
 * busy the buttons of the others are disabled. Once the due day has passed, the pill, the due line
 * and the button of a card change together.
 */
import CircleCheck from 'lucide-react-native/icons/circle-check';
import Clock from 'lucide-react-native/icons/clock';
import FileText from 'lucide-react-native/icons/file-text';
import Upload from 'lucide-react-native/icons/upload';
import { GET_ASSIGNMENTS_FOR_STUDENT } from '@/api/shared';
import { openRoute } from '@/common/openRoute';
import { useNow } from '@/core/clock';
import { useUploadLabel } from '@/core/files';
import { recordParam } from '@/core/recordParam';
import { Load } from '@/data/ask';
import { Button } from '@/ui/Button';
import { Card, Inset } from '@/ui/Card';
import { Fact } from '@/ui/Fact';
import { IconWords } from '@/ui/IconWords';
import { Pill } from '@/ui/Pill';
import { Placeholder } from '@/ui/Placeholder';
import { Colors, pairOf, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { AssignmentLists } from '../AssignmentLists';
import { useSubmitWork } from '../useSubmitWork';
import { type AssignmentRecord, formatWorkDate, isClosed } from '../work';
import { CardTop } from './CardTop';

/**
 * Each pair holds the ground at index 0 and the ink at index 1, so `RED[0]` goes behind the
 * deadline notice and `RED[1]` colours its words.
 */
const AMBER = pairOf('amber');
const RED = pairOf('rose');
const GREEN = pairOf('emerald');

/** A student's assignments: those that are still to hand in, and those that are done. */
export const StudentAssignmentsScreen = () => (
  <Load query={GET_ASSIGNMENTS_FOR_STUDENT} waiting={<Placeholder text="Loading assignments…" />}>
    {({ getAssignmentsForStudent }) => (
      <AssignmentLists
        assignments={getAssignmentsForStudent}
        pending={{ title: 'Pending', icon: Clock, color: AMBER[1], counted: true }}
        completed={{ title: 'Completed', icon: CircleCheck, color: GREEN[1], counted: true }}
        renderCard={(assignment, done) =>
          done ? <CompletedCard assignment={assignment} /> : <PendingCard assignment={assignment} />
        }
      />
    )}
  </Load>
);

type CardProps = { assignment: AssignmentRecord };

const open = (assignment: AssignmentRecord) =>
  openRoute('/(mainScreen)/assignments/[id]', {
    id: assignment.assignmentId ?? '',
    assignment: recordParam(assignment),
  });

/**
 * `useUploadLabel` is a hook although it is called among the button's props, so no early return
 * may be put before that JSX.
 */
function PendingCard({ assignment }: CardProps) {
  const { submit, running } = useSubmitWork('assignment', 'list');
  // Days are compared in Kathmandu, so work due on 1 June stays open for that whole day there, and
  // work without a readable due date never closes. `submit` checks again when pressed, so a card
  // drawn before midnight can't hand in work after it.
  const closed = isClosed(assignment, useNow());
  const due = `Due: ${formatWorkDate(assignment.dueDate)}`;
  // `running` is undefined while nothing is handed in. The strict comparison keeps a card whose id
  // is null from looking busy then.
  const mine = running === assignment.assignmentId;
  return (
    <Card style={card}>
      <CardTop
        icon={FileText}
        title={assignment.title}
        text={assignment.description}
        pills={<Pill small {...(closed ? { text: 'Overdue', colors: RED } : { text: 'Pending', colors: AMBER })} />}
        onPress={() => open(assignment)}
      >
        <IconWords icon={Clock} gap="xs" size="sm" strong={closed} color={closed ? Colors.error : Colors.textSecondary}>
          {closed ? `${due} · Overdue` : due}
        </IconWords>
      </CardTop>
      {closed ? (
        <Inset style={{ backgroundColor: RED[0] }}>
          <Words size="sm" strong centred color={RED[1]}>
            Submission deadline has passed
          </Words>
        </Inset>
      ) : null}
      <Button
        label={closed ? 'Due Date Passed' : 'Submit Assignment'}
        of={assignment.title}
        icon={Upload}
        color={closed ? Colors.textTertiary : Colors.primary}
        disabled={closed || (!!running && !mine)}
        busy={mine}
        busyLabel={useUploadLabel('Submitting...')}
        onPress={() => void submit(assignment)}
      />
    </Card>
  );
}

function CompletedCard({ assignment }: CardProps) {
  // Only the first submission in the array is described. Without one the inset is left out, and
  // without files the "Files" line is.
  const first = assignment.submissions?.[0];
  return (
    <Card style={card}>
      <CardTop
        icon={CircleCheck}
        tone={GREEN}
        title={assignment.title}
        text={assignment.description}
        pills={<Pill small text="Submitted" colors={GREEN} />}
        onPress={() => open(assignment)}
      >
        {first ? (
          <Inset>
            <Fact apart label="Submitted" value={formatWorkDate(first.submissionDate)} />
            {first.files?.length ? <Fact apart label="Files" value={first.files.length} /> : null}
          </Inset>
        ) : null}
      </CardTop>
    </Card>
  );
}

const card = { gap: Spacing.md };
