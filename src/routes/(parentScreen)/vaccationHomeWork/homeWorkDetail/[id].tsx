export { VaccationHomeWorkDetail as default } from '@/features/homework/details/screens';
