export { ParentCalendarLayout as default } from '@/shell/calendarLayouts';
