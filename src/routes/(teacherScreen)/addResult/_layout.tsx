export { AddResultLayout as default } from '@/features/marks/layouts';
