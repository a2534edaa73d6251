export { ResultLedgerDetailsLayout as default } from '@/features/results/layouts';
