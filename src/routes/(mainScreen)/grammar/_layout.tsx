export { GrammarLayout as default } from '@/features/learning/layouts';
