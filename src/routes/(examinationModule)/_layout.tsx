export { ExaminationModuleLayout as default } from '@/features/exams/layouts';
