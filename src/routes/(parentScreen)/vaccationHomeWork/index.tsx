export { VaccationHomeWorkScreen as default } from '@/features/homework/parent/children';
