export { StudentProfileSearchScreen as default } from '@/features/people/students/searches';
