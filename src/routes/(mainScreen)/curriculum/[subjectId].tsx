export { CurriculumDetailScreen as default } from '@/features/learning/curriculum/CurriculumDetailScreen';
