export { TeacherWorksheetScreen as default } from '@/features/learning/worksheets/TeacherWorksheetScreen';
