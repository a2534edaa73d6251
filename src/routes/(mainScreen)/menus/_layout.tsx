export { MenuLayout as default } from '@/shell/samples/SampleScreens';
