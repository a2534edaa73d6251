export { ParentResults as default } from '@/features/results/own/ParentResults';
