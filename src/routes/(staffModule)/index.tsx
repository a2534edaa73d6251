export { StaffModuleScreen as default } from '@/features/people/modules';
