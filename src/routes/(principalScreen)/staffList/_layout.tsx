export { PrincipalPeopleListLayout as default } from '@/features/people/layouts';
