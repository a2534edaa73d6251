export { StaffAcademicCalendarScreen as default } from '@/calendar/CalendarScreen';
