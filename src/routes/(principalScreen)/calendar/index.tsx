export { PrincipalCalendarScreen as default } from '@/calendar/CalendarScreen';
