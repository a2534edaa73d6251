export { MarksSettingsScreen as default } from '@/features/exams/setup/MarksSettingsScreen';
