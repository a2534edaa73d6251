import { renewed } from '@/data/changes';
import { useSend } from '@/data/send';
import { useAlone } from '@/ui/useAlone';
import { TOGGLE_OBSERVATION_PARENT_VISIBILITY } from '../documents';
import type { Observation } from './ObservationText';

/** Releases an observation to the parents, or withdraws it. All lists show that at once, since they share the cached observation. */
export function useRelease() {
  const [alone, releasing] = useAlone();
  const [send] = useSend(TOGGLE_OBSERVATION_PARENT_VISIBILITY, {
    refused: ['Not updated', 'Visibility was not changed.'],
    failed: ['Error', 'Failed to update visibility.'],
    errors: 'refused',
  });
  function release({ observationId }: Observation, visible: boolean) {
    if (observationId) void alone(() => send({ observationId, visible }).then(renewed));
  }
  return [release, releasing] as const;
}
