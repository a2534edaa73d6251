export { SoftSkillsScreen as default } from '@/features/learning/skills/SkillList';
