export { TeacherResultLedgerScreen as default } from '@/features/results/ledgers/TeacherResultLedger';
