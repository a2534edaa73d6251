export { ExamPlansScreen as default } from '@/features/exams/setup/ExamPlansScreen';
