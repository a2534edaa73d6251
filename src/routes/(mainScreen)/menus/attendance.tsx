export { SampleAttendanceScreen as default } from '@/shell/samples/SampleScreens';
