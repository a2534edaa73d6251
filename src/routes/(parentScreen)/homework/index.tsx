export { ParentHomeworkScreen as default } from '@/features/homework/parent/children';
