export { IQLayout as default } from '@/features/learning/layouts';
