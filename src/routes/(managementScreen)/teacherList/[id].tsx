export { TeacherDetails as default } from '@/features/people/teachers/TeacherDetails';
