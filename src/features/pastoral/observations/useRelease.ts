import { renewed } from '@/data/changes';
import { useSend } from '@/data/send';
import { useServer } from '@/data/server';
import { useAlone } from '@/ui/useAlone';
import { GET_STUDENT_OBSERVATIONS, TOGGLE_OBSERVATION_PARENT_VISIBILITY } from '../documents';
import type { Observation } from './ObservationText';

/** Releases an observation to the parents, or withdraws it. All lists show that at once, since they share the cached observation. */
export function useRelease() {
  const server = useServer();
  const [alone, releasing] = useAlone();
  const [send] = useSend(TOGGLE_OBSERVATION_PARENT_VISIBILITY, {
    refused: ['Not updated', 'Visibility was not changed.'],
    failed: ['Error', 'Failed to update visibility.'],
    errors: 'refused',
  });
  function release({ observationId, student }: Observation, visible: boolean) {
    async function arrived() {
      // No query gives a single observation, so this looks for it among all observations about the student.
      const variables = { page: 1, limit: 50, studentId: student?.studentId };
      const { getStudentObservations: page } = await server(GET_STUDENT_OBSERVATIONS, variables);
      return page.observations?.some((one) => one.observationId === observationId && one.parentVisible === visible);
    }
    if (observationId) void alone(() => send({ observationId, visible }, { arrived }).then(renewed));
  }
  return [release, releasing] as const;
}
