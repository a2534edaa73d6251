export { StudentResults as default } from '@/features/results/own/StudentResults';
