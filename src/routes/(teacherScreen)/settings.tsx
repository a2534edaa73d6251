export { TeacherSettingsRoute as default } from '@/shell/settings/routes';
