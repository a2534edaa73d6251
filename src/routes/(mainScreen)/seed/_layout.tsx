export { SeedLayout as default } from '@/features/learning/layouts';
