export { PrincipalStudentDetailsScreen as default } from '@/features/people/students/PrincipalStudentDetailsScreen';
