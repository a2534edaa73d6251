export { CurriculumScreen as default } from '@/features/learning/curriculum/CurriculumScreen';
