export { TeacherCalendarScreen as default } from '@/calendar/CalendarScreen';
