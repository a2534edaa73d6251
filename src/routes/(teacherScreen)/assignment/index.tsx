export { AssignmentScreen as default } from '@/features/homework/manage/screens';
