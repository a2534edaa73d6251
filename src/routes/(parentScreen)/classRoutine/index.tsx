export { ClassRoutineScreen as default } from '@/features/operations/routine/ClassRoutineScreen';
