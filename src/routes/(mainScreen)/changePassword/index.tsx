export { StudentChangePassword as default } from '@/features/people/own/ChangePasswordScreen';
