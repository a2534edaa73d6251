export { TeacherLibraryScreen as default } from '@/features/services/library/TeacherLibraryScreen';
