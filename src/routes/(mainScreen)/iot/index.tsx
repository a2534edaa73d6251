export { IOTScreen as default } from '@/features/learning/ComingSoon';
