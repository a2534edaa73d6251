import { noteChange } from '@/ui/changes';
import { type Outcome, useSend } from '@/ui/data';
import { useServer } from '@/ui/sendOnce';
import { GET_STUDENT_OBSERVATIONS, TOGGLE_OBSERVATION_PARENT_VISIBILITY } from '../documents';
import type { Observation } from './ObservationText';

/** Releases an observation to the parents, or withdraws it. The answer stands in all lists at once. */
export function useRelease() {
  const ask = useServer();
  const [send, sending] = useSend(TOGGLE_OBSERVATION_PARENT_VISIBILITY);
  async function release({ observationId, student }: Observation, visible: boolean) {
    if (!observationId) return;
    /** After a lost answer the principal must not read "withheld" of what the parents see. */
    async function arrived() {
      const variables = { page: 1, limit: 50, studentId: student?.studentId };
      const data = await ask(GET_STUDENT_OBSERVATIONS, variables).catch(() => undefined);
      const stored = data?.getStudentObservations?.observations?.find((one) => one.observationId === observationId);
      return stored?.parentVisible === visible;
    }
    const words: Outcome = {
      refused: ['Not updated', 'Visibility was not changed.'],
      failed: ['Error', 'Failed to update visibility.'],
      errors: 'refused',
      arrived,
    };
    // Whatever was not done, or may have been: the lists show what holds.
    if (!(await send({ observationId, visible }, { words }))) noteChange();
  }
  return [release, sending] as const;
}
