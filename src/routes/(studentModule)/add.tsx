export { AddStudentScreen as default } from '@/features/people/students/AddStudentScreen';
