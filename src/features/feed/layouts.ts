export { PlainStack as FeedLayout } from '@/ui/PlainStack';
