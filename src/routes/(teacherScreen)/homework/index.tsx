export { HomeworkScreen as default } from '@/features/homework/manage/screens';
