export { ParentSettingsRoute as default } from '@/shell/settings/routes';
