export { TeacherCurriculumScreen as default } from '@/features/learning/curriculum/TeacherCurriculumScreen';
