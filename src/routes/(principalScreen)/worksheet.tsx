export { PrincipalWorksheetScreen as default } from '@/features/learning/worksheets/PrincipalWorksheetScreen';
