export { FeedLayout as default } from '@/features/feed/layouts';
