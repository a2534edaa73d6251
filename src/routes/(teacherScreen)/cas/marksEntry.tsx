export { CasMarksEntryScreen as default } from '@/features/marks/cas/CasMarksEntry';
