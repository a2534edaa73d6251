export { ParentHomeworkLayout as default } from '@/features/homework/layouts';
