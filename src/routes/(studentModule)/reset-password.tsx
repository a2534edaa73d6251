export { ResetStudentPasswordScreen as default } from '@/features/people/students/searches';
