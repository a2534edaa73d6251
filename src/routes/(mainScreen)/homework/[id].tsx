export { HomeworkPage as default } from '@/features/homework/details/screens';
