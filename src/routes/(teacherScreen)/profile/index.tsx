export { TeacherProfileScreen as default } from '@/features/people/own/TeacherProfileScreen';
