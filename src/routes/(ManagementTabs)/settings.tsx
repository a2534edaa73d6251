export { ManagementSettingsRoute as default } from '@/shell/settings/routes';
