export { StaffAddResultScreen as default } from '@/features/marks/written/AddResult';
