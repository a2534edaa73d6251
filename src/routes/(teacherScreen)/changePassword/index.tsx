export { TeacherChangePassword as default } from '@/features/people/own/ChangePasswordScreen';
