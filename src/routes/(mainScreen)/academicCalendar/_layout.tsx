export { StudentAcademicCalendarLayout as default } from '@/calendar/layouts';
