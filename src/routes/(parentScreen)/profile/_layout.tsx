export { StudentProfileLayout as default } from '@/features/people/layouts';
