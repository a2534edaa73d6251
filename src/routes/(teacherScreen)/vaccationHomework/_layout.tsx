export { TeacherVacationHomeworkLayout as default } from '@/features/homework/layouts';
