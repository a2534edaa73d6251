export { ParentComplaintApp as default } from '@/features/pastoral/ParentComplaintApp';
