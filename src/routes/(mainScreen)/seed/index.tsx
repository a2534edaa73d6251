export { SeedScreen as default } from '@/features/learning/skills/SkillList';
