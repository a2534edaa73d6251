export { AddPracticalMarksLayout as default } from '@/features/marks/practical/AddPracticalMarksLayout';
