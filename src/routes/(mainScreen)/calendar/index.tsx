export { StudentCalendarScreen as default } from '@/calendar/CalendarScreen';
