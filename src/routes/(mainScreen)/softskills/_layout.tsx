export { SoftSkillsLayout as default } from '@/features/learning/layouts';
