export { StaffProfileSearchScreen as default } from '@/features/people/staff/StaffProfileSearchScreen';
