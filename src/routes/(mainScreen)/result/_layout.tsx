export { ResultLayout as default } from '@/features/results/layouts';
