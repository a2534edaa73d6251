export { TeacherAcademicCalendarLayout as default } from '@/shell/calendarLayouts';
