export { TeacherAiScreen as default } from '@/features/operations/assistant/AiChat';
