export { StudentModuleLayout as default } from '@/features/people/layouts';
