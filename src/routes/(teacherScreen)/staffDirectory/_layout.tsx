export { StaffDirectoryLayout as default } from '@/features/people/layouts';
