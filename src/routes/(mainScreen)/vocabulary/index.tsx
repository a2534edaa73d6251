export { VocabularyScreen as default } from '@/features/learning/skills/SkillList';
