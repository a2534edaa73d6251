export { ParentFeedScreen as default } from '@/features/feed/FeedScreen';
