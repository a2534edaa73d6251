export { TimeTableLayout as default } from '@/features/pastoral/layouts';
