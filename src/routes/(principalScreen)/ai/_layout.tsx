export { AIHomeworkLayout as default } from '@/features/operations/layouts';
