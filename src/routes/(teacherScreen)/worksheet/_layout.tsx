export { WorksheetLayout as default } from '@/features/learning/layouts';
