export { PrivacyPolicyScreen as default } from '@/features/pastoral/PrivacyPolicyScreen';
