export { HomeWork as default } from '@/features/homework/parent/HomeWork';
