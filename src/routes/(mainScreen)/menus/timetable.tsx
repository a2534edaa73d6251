export { SampleTimetableScreen as default } from '@/shell/samples/SampleScreens';
