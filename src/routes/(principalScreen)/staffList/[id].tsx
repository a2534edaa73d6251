export { StaffDetails as default } from '@/features/people/staff/StaffDetails';
