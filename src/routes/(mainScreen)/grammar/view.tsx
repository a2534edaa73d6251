export { GrammarDetailScreen as default } from '@/features/learning/grammar/GrammarDetailScreen';
