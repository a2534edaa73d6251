export { ChangePasswordLayout as default } from '@/features/people/layouts';
