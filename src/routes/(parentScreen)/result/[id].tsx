export { ParentResultDetail as default } from '@/features/results/own/ParentResultDetail';
