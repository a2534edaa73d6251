/** A stack without a header, since the role's stack around it has one for the page with today's news. */
export { PlainStack as TodayNewsLayout } from '@/ui/PlainStack';
