export { StudentSettingsScreen as default } from '@/shell/settings/routes';
