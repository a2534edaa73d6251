export { default } from '@/calendar/AcademicCalendarScreen';
