export { ParentChangePassword as default } from '@/features/people/own/ChangePasswordScreen';
