export { AuthLayout as default } from '@/signin/login/AuthLayout';
