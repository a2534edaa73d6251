export { ProgrammingScreen as default } from '@/features/learning/skills/SkillList';
