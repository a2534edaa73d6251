export { PrincipalFeedScreen as default } from '@/features/feed/FeedScreen';
