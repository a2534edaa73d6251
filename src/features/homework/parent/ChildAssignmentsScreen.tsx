/*
 * Loads the assignments of one child and shows them to a parent as cards in a pending and a
 * completed list. Load runs the query with the student id from the route and hands the answer to
 * AssignmentLists, whose renderCard gets an assignment together with a flag that tells whether it
 * is done. A press on a card opens the details page and takes the whole record along.
 */
import { useLocalSearchParams } from 'expo-router';
import CircleCheck from 'lucide-react-native/icons/circle-check';
import Clock from 'lucide-react-native/icons/clock';
import FileText from 'lucide-react-native/icons/file-text';
import { GET_ASSIGNMENTS_FOR_PARENT } from '@/api/parent';
import { openRoute } from '@/common/openRoute';
import { recordParam } from '@/core/recordParam';
import { Load } from '@/data/ask';
import { Card, Column, Inset, Line } from '@/ui/Card';
import { IconWords } from '@/ui/IconWords';
import { Pill } from '@/ui/Pill';
import { Placeholder } from '@/ui/Placeholder';
import { Deep, Vivid } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { AssignmentLists } from '../AssignmentLists';
import { type AssignmentRecord, formatWorkDate } from '../work';

const BLUE = Vivid.blue;
const GREEN = Vivid.green;

/** The assignments of one child: those that are still to hand in, and those that are done. */
export function ChildAssignmentsScreen() {
  // The id in this route is the student's, not an assignment's. It falls back to '', so the query
  // variable is always a string.
  const { id: studentId = '' } = useLocalSearchParams<{ id: string }>();
  return (
    <Load
      query={GET_ASSIGNMENTS_FOR_PARENT}
      variables={{ studentId }}
      waiting={<Placeholder text="Loading assignments…" />}
    >
      {({ getAssignmentsForParent }) => (
        <AssignmentLists
          assignments={getAssignmentsForParent}
          pending={{ title: 'Pending Assignments', icon: FileText, color: BLUE }}
          completed={{ title: 'Completed Assignments', icon: CircleCheck, color: GREEN }}
          renderCard={(assignment, done) => <AssignmentCard assignment={assignment} done={done} />}
        />
      )}
    </Load>
  );
}

function AssignmentCard({ assignment, done }: { assignment: AssignmentRecord; done: boolean }) {
  const { assignmentId, title, description, instructions, dueDate, submissions } = assignment;
  // The first submission counts as the latest, and nothing here sorts them. With submissions [s1,
  // s2], a done assignment gives s1. One that is not done, or whose submissions are null or empty,
  // gives undefined, which hides both the count and the box below.
  const [latest] = (done && submissions) || [];
  const open = () =>
    openRoute('/(parentScreen)/assignments/assignmentDetails/[id]', {
      id: assignmentId ?? '',
      assignment: recordParam(assignment),
    });
  // The pill cuts the instructions to ten characters and adds the dots in any case: "Read chapter
  // 4" becomes "Read chapt...", and missing instructions become "Details...". The count covers all
  // submissions, while the box describes only `latest`.
  return (
    <Card onPress={open}>
      <Line top>
        <FileText size={20} color={BLUE} />
        <Column>
          <Words size="md" bold>
            {title}
          </Words>
        </Column>
        <Pill small text={`${(instructions || 'Details').slice(0, 10)}...`} />
      </Line>
      <Words color={Deep.blue}>{description}</Words>
      <Line wrap>
        <IconWords icon={Clock} size="sm" quiet>
          {formatWorkDate(dueDate)}
        </IconWords>
        <IconWords icon={CircleCheck} tint={GREEN} size="sm" quiet>
          {latest && `Submissions: ${submissions?.length}`}
        </IconWords>
      </Line>
      {latest ? (
        <Inset>
          <Words size="sm" strong>
            Latest Submission:
          </Words>
          <Words size="sm" quiet>{`Date: ${formatWorkDate(latest.submissionDate)}`}</Words>
          {latest.files?.length ? <Words size="sm" quiet>{`Files: ${latest.files.length}`}</Words> : null}
        </Inset>
      ) : null}
    </Card>
  );
}
