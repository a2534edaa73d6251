export { StudentProfileScreen as default } from '@/features/people/own/StudentProfileScreen';
