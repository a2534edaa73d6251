export { ParentCalendarLayout as default } from '@/calendar/layouts';
