export { PrincipalDaybookLayout as default } from '@/features/operations/layouts';
