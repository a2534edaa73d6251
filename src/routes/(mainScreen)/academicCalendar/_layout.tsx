export { StudentAcademicCalendarLayout as default } from '@/shell/calendarLayouts';
