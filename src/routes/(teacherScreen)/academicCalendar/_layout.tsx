export { TeacherAcademicCalendarLayout as default } from '@/calendar/layouts';
