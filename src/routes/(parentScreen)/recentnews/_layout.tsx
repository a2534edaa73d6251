export { TodayNewsLayout as default } from '@/features/notices/layouts';
