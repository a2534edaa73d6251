export { PrincipalDaybookScreen as default } from '@/features/operations/daybook/PrincipalDaybookScreen';
