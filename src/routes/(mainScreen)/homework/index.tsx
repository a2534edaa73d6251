export { HomeWorkScreen as default } from '@/features/homework/student/HomeWorkScreen';
