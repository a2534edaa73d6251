export { StaffLibraryScreen as default } from '@/features/services/library/TeacherLibraryScreen';
