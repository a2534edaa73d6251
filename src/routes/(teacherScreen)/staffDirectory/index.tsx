export { StaffDirectory as default } from '@/features/people/directory/PeopleDirectoryScreen';
