export { ManagementStaffListScreen as default } from '@/features/people/management/lists';
