export { TeacherMenuScreen as default } from '@/shell/menus/TeacherMenuScreen';
