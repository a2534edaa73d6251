export { ParentHelpLayout as default } from '@/features/pastoral/layouts';
