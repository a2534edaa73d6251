export { CasObjectiveSetupScreen as default } from '@/features/marks/cas/CasObjectiveSetup';
