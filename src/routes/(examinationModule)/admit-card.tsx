export { AdmitCardScreen as default } from '@/features/exams/setup/AdmitCardScreen';
