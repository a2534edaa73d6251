export { TeachersDirectory as default } from '@/features/people/directory/PeopleDirectoryScreen';
