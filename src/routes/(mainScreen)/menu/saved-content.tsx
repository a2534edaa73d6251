export { SavedContentScreen as default } from '@/features/learning/placeholders';
