export { TeacherFeedScreen as default } from '@/features/feed/FeedScreen';
