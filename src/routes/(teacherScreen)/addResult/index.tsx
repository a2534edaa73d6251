export { AddResultScreen as default } from '@/features/marks/written/AddResult';
