import { useRef } from 'react';
import { useSendOnce } from '@/data/sendOnce';
import { GET_STUDENT_OBSERVATIONS, TOGGLE_OBSERVATION_PARENT_VISIBILITY } from '../documents';
import type { Observation } from './ObservationText';

/** Releases an observation to the parents, or withdraws it. The answer stands in all lists at once. */
export function useRelease() {
  // The school finds an observation only among those of its student.
  const studentId = useRef<string | null>(undefined);
  const [send, sending] = useSendOnce(
    TOGGLE_OBSERVATION_PARENT_VISIBILITY,
    {
      refused: ['Not updated', 'Visibility was not changed.'],
      failed: ['Error', 'Failed to update visibility.'],
      errors: 'refused',
    },
    {
      async holds({ observationId, visible }, server) {
        const variables = { page: 1, limit: 50, studentId: studentId.current };
        const { getStudentObservations: page } = await server(GET_STUDENT_OBSERVATIONS, variables);
        const stored = page?.observations?.find((one) => one.observationId === observationId);
        return stored && stored.parentVisible === visible;
      },
    },
  );
  function release({ observationId, student }: Observation, visible: boolean) {
    studentId.current = student?.studentId;
    if (observationId) send({ observationId, visible });
  }
  return [release, sending] as const;
}
