export { ParentCalendarScreen as default } from '@/calendar/CalendarScreen';
