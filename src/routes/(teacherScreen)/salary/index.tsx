export { TeacherSalaryScreen as default } from '@/features/finance/SalaryScreen';
