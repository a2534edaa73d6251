/*
 * Gathers the open requests from all tasks and lets each one be approved or rejected. A decision
 * first asks the server whether the request is still pending, and is then sent. Once it succeeded,
 * the id goes into a list under the name 'decided deadlines', which the rows write and the parent
 * reads, so the row is filtered out without waiting for new tasks. When the last one is gone, the
 * whole card disappears.
 */
import { View } from 'react-native';
import { renewed } from '@/data/changes';
import { useSend } from '@/data/send';
import { useServer } from '@/data/server';
import { Button } from '@/ui/Button';
import { Card, Line } from '@/ui/Card';
import { Colors, Spacing, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { REVIEW_TASK_DEADLINE_EXTENSION } from './documents';
import { type DeadlineRequest, deadlineRequests, formatNepaliDeadline, type Task } from './tasks';
import { QUIET, taskAt, useTaskChange, useTaskState } from './useTaskChange';

/**
 * One constant for all renders, so the default doesn't become a new array each time. The ids can
 * be null in the schema, hence the type.
 */
const NONE: readonly (string | null)[] = [];
/** The requests that were decided here. They disappear at once, even if the list can't be reloaded. */
const useDecided = () => useTaskState('decided deadlines', NONE);

/** The open requests for a later deadline. Without any, nothing is shown. */
export function DeadlineRequests({ tasks }: { tasks: readonly Task[] }) {
  const [decided] = useDecided();
  // The tasks may still contain a request that was decided a moment ago, so the decided ids are
  // taken out here.
  const requests = deadlineRequests(tasks).filter(({ extension }) => !decided.includes(extension.extensionId));
  if (!requests.length) return null;
  return (
    <Card style={{ gap: Spacing.md }}>
      <Words heading size="lg" bold>
        Deadline Requests
      </Words>
      {requests.map((request) => (
        <Request key={request.extension.extensionId} {...request} />
      ))}
    </Card>
  );
}

/**
 * Needs just the setter of the shared list. The row doesn't hide itself: the parent reads the same
 * list and stops rendering it.
 */
function Request({ task, extension }: DeadlineRequest) {
  const { extensionId, requestedDueDate, reason } = extension;
  const [, setDecided] = useDecided();
  const server = useServer();
  const [send] = useSend(REVIEW_TASK_DEADLINE_EXTENSION, QUIET);
  // `unchanged` loads the task again when it is called, because the row may be older than a
  // decision made elsewhere. It looks through the extensions of all assignments, since the id
  // alone doesn't tell to which person the request belongs.
  function answer(approve: boolean) {
    async function unchanged() {
      const now = await taskAt(server, task.taskId);
      const all = now?.assignments?.flatMap((one) => one.extensions ?? []);
      // A request that isn't found or has no status counts as pending. Only a status that was
      // found and differs from PENDING gives false.
      return (all?.find((one) => one.extensionId === extensionId)?.status ?? 'PENDING') === 'PENDING';
    }
    return send({ input: { extensionId: extensionId ?? '', approve } }, { unchanged });
  }
  // The name contains the id of the request, which keeps the requests apart. Approve and Reject
  // share it, so both are disabled while either is being sent.
  const [review, sending] = useTaskChange(`decision ${extensionId}`, answer, renewed);
  async function decide(approve: boolean) {
    // Adds to the latest list instead of the one from this render. If two requests are decided
    // shortly after each other, the second must not bring back the first. A decision that failed
    // adds nothing, and the row stays.
    if (await review(approve)) setDecided((latest) => [...latest, extensionId]);
  }
  const buttons = [
    ['Approve', true, Tones.emerald.icon],
    ['Reject', false, Tones.red.icon],
  ] as const;
  return (
    <View style={{ gap: Spacing.sm, paddingTop: Spacing.md, borderTopWidth: 1, borderColor: Colors.border }}>
      <Words strong>{task.title}</Words>
      <Words quiet>{`${formatNepaliDeadline(requestedDueDate)} ${reason ? `- ${reason}` : ''}`.trim()}</Words>
      <Line>
        {buttons.map(([label, approve, color]) => (
          <Button
            key={label}
            label={label}
            of={task.title}
            look={approve ? 'filled' : 'outlined'}
            color={color}
            disabled={sending}
            onPress={() => decide(approve)}
            style={{ flex: 1 }}
          />
        ))}
      </Line>
    </View>
  );
}
