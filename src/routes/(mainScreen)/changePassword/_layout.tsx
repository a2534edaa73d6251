export { ChangePasswordLayout as default } from '@/features/people/own/layouts';
