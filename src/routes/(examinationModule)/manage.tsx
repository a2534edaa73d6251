export { ManageExamsScreen as default } from '@/features/exams/setup/ManageExamsScreen';
