export { TeacherProfileSearchScreen as default } from '@/features/people/teachers/TeacherProfileSearchScreen';
