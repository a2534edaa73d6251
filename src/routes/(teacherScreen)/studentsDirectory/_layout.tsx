export { StudentsDirectoryLayout as default } from '@/features/people/layouts';
