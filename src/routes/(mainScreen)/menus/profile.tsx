export { SampleProfileScreen as default } from '@/shell/samples/SampleScreens';
