export { StaffModuleLayout as default } from '@/features/people/layouts';
