export { LanguageScreen as default } from '@/features/learning/skills/SkillList';
