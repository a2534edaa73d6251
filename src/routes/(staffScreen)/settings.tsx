export { StaffSettingsRoute as default } from '@/shell/settings/routes';
