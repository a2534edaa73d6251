export { OnlineClassScreen as default } from '@/features/operations/liveClasses/LiveClasses';
