export { CasLayout as default } from '@/features/marks/layouts';
