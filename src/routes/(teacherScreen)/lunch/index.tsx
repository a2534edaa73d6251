export { TeacherLunchScreen as default } from '@/features/services/lunch/LunchScreen';
