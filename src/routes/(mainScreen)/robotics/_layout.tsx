export { RoboticsLayout as default } from '@/features/learning/layouts';
