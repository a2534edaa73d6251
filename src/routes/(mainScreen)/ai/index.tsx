export { AIScreen as default } from '@/features/learning/skills/SkillList';
