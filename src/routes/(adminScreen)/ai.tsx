export { PrincipalAiScreen as default } from '@/features/operations/assistant/AiChat';
