export { ManagementNoticesTab as default } from '@/shell/ManagementNoticesTab';
