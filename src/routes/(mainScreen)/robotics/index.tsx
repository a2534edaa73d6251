export { RoboticsScreen as default } from '@/features/learning/skills/SkillList';
