export { PrincipalResultDetailsScreen as default } from '@/features/results/ledgers/details';
