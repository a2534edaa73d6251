export { HelpScreen as default } from '@/features/pastoral/HelpScreen';
