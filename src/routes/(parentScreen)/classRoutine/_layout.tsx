export { ClassRoutineLayout as default } from '@/features/operations/layouts';
