export { TeacherResultLedgerLayout as default } from '@/features/results/layouts';
