export { PrincipalSettingsRoute as default } from '@/shell/settings/routes';
