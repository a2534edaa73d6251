export { AdminSettingsRoute as default } from '@/shell/settings/routes';
