export { VocabularyLayout as default } from '@/features/learning/layouts';
