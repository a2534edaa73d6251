export { LanguageLayout as default } from '@/features/learning/layouts';
