export { TeacherHomeworkLayout as default } from '@/features/homework/layouts';
