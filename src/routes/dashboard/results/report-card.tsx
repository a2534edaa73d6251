export { DashboardReportCard as default } from '@/features/results/DashboardReportCard';
