export { MarkEntryScreen as default } from '@/features/marks/written/MarkEntryScreen';
