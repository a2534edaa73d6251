export { StudentLibraryScreen as default } from '@/features/services/library/StudentLibraryScreen';
