export { TeacherHomeScreen as default } from '@/shell/home/TeacherHomeScreen';
