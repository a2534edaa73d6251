import type { Outcome } from '@/data/send';
import type { Report } from './HostelReport';

/** The messages after a change in the hostel, for when the server sends none. */
export const outcome = (done: string, refused: string): Outcome => ({
  done: ['Success', done],
  refused: [refused, 'Something went wrong. Please try again.'],
  errors: 'refused',
});

/** The props of a sheet about one student. */
export type SheetProps = {
  student: { studentId: string | null; name: string | null };
  report: Report | undefined;
  onClose: () => void;
  /** Loads the hostel's data again after a change that failed, since the school may have made it all the same. */
  reload: () => unknown;
};
