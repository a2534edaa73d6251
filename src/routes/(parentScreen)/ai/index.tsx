export { AIHomeworkScreenParent as default } from '@/features/learning/placeholders';
