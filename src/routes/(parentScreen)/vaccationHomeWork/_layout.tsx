export { ParentVacationHomeworkLayout as default } from '@/features/homework/layouts';
