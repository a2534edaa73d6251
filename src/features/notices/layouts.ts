/** The news of the day stand under the header of the role's stack. */
export { PlainStack as TodayNewsLayout } from '@/ui/PlainStack';
