export { TeachersDirectoryLayout as default } from '@/features/people/layouts';
