export { PrincipalLiveClassScreen as default } from '@/features/operations/liveClasses/LiveClasses';
