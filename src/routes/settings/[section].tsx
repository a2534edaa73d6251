export { SettingsDetailRoute as default } from '@/shell/settings/SettingsDetailScreen';
