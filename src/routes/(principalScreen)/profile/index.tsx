export { PrincipalProfileScreen as default } from '@/features/people/own/PrincipalProfileScreen';
