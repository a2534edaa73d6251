import type { Outcome } from '@/data/send';
import type { Report } from './HostelReport';

/** What is said after a change in the hostel, where the server finds no words of its own. */
export const outcome = (done: string, refused: string): Outcome => ({
  done: ['Success', done],
  refused: [refused, 'Something went wrong. Please try again.'],
  errors: 'refused',
});

/** Of a sheet about one student. */
export type SheetProps = {
  student: { studentId: string | null; name: string | null };
  report: Report | undefined;
  onClose: () => void;
  /** After a change whose answer was lost: it may have been made all the same. */
  reload: () => unknown;
};
