export { PrincipalResultLedgerLayout as default } from '@/features/results/layouts';
