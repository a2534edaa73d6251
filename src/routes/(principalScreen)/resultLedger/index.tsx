export { PrincipalResultLedger as default } from '@/features/results/ledgers/PrincipalResultLedger';
