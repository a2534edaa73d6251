export { ParentVacationHomeworkDetailLayout as default } from '@/features/homework/layouts';
