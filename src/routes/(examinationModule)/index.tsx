export { ExaminationModuleScreen as default } from '@/features/exams/setup/ExaminationModuleScreen';
