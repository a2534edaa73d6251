export { ParentProfileScreen as default } from '@/features/people/own/ParentProfileScreen';
