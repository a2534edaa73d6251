import type { Outcome } from '@/data/send';

/** What is said after somebody else's attendance was changed. */
export const updated: Outcome = {
  done: ['Attendance updated', 'Request completed.'],
  refused: ['Update failed', 'Request completed.'],
  failed: ['Update failed', 'Please try again.'],
};
