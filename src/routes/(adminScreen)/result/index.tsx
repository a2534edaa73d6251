export { AdminResultScreen as default } from '@/features/exams/AdminExamLists';
