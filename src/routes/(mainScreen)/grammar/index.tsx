export { GrammarListScreen as default } from '@/features/learning/grammar/GrammarListScreen';
