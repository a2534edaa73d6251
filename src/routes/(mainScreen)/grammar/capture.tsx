export { GrammarCaptureScreen as default } from '@/features/learning/grammar/GrammarCaptureScreen';
