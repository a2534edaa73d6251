import { Pill } from '@/ui/Pill';
import { capitalised } from '@/ui/text';
import { getStateStyle } from './periods';

/** The state of a class period in the server's word, such as "open" or "submitted". */
export function StateBadge({ state }: { state: string | null | undefined }) {
  const { text, ground } = getStateStyle(state);
  return <Pill text={capitalised(state) || 'pending'} colors={[ground, text]} style={{ paddingVertical: 2 }} />;
}
