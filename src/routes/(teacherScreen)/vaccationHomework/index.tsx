export { VacationHomeworkScreen as default } from '@/features/homework/manage/screens';
