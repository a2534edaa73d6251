export { ResultV2EvaluationScreen as default } from '@/features/marks/evaluations/ResultV2EvaluationScreen';
