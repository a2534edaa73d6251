export { TeacherListScreen as default } from '@/features/people/teachers/TeacherListScreen';
