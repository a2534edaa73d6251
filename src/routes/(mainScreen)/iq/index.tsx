export { IQScreen as default } from '@/features/learning/skills/SkillList';
