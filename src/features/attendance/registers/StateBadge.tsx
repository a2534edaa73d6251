import { Pill } from '@/ui/Pill';
import { capitalised } from '@/ui/text';
import { getStateStyle } from './periods';

/** How far a period is, in the server's word. */
export function StateBadge({ state }: { state: string | null | undefined }) {
  const { text, ground } = getStateStyle(state);
  return <Pill text={capitalised(state) || 'pending'} colors={[ground, text]} style={{ paddingVertical: 2 }} />;
}
