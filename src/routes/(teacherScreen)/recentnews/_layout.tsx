export { CasMarksEntryLayout as default } from '@/features/marks/layouts';
