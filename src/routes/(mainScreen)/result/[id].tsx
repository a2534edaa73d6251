export { StudentResultDetail as default } from '@/features/results/own/StudentResultDetail';
