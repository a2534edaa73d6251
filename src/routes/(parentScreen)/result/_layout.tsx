export { ResultLayoutParent as default } from '@/features/results/layouts';
