export { PrincipalProfileScreen as default } from '@/features/people/own/profiles';
