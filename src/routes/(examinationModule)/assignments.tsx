export { ExamAssignmentsScreen as default } from '@/features/exams/setup/ExamAssignmentsScreen';
