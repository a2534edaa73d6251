export { TeacherOnlineClassScreen as default } from '@/features/operations/liveClasses/LiveClasses';
