export { AdminNewsfeedScreen as default } from '@/features/feed/FeedScreen';
