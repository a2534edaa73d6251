export { TimeTableLayout as default } from '@/features/homework/layouts';
