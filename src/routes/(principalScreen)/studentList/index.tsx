export { StudentListScreen as default } from '@/features/people/students/StudentListScreen';
