export { ManagementTeacherListScreen as default } from '@/features/people/management/lists';
