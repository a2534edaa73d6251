/** The news of the day have a header already, that of the role's stack. */
export { PlainStack as TodayNewsLayout } from '@/ui/PlainStack';
