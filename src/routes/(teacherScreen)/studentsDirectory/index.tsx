export { StudentsDirectory as default } from '@/features/people/directory/PeopleDirectoryScreen';
