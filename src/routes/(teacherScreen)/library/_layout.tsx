export { LibraryLayout as default } from '@/features/services/layouts';
