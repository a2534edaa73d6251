export { ProgrammingLayout as default } from '@/features/learning/layouts';
