export { StudentModuleScreen as default } from '@/features/people/modules';
