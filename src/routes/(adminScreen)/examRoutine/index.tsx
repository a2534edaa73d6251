export { AdminExamRoutineScreen as default } from '@/features/exams/AdminExamLists';
