export { ParentHomeScreen as default } from '@/shell/home/ParentHomeScreen';
