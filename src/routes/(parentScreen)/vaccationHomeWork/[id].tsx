export { VaccationHomeWorkList as default } from '@/features/homework/parent/VaccationHomeWorkList';
