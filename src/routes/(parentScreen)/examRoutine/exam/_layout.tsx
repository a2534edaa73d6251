export { ExamLayout as default } from '@/features/exams/layouts';
