export { ManagementMenuTab as default } from '@/shell/menus/ManagementMenuTab';
