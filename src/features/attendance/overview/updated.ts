import type { Outcome } from '@/data/send';

/** What the app says after the office has changed the attendance of a student or a teacher. */
export const updated: Outcome = {
  done: ['Attendance updated', 'Request completed.'],
  refused: ['Update failed', 'Request completed.'],
  failed: ['Update failed', 'Please try again.'],
};
