export { ParentClassRoutineScreen as default } from '@/features/operations/routine/ParentClassRoutineScreen';
