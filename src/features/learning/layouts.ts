export { Stack as NewsLayout } from 'expo-router';
export {
  PlainStack as AILayout,
  PlainStack as ExtraLearningLayout,
  PlainStack as GrammarLayout,
  PlainStack as IOTLayout,
  PlainStack as IQLayout,
  PlainStack as LanguageLayout,
  PlainStack as LearnLayout,
  PlainStack as MaterialsLayout,
  PlainStack as ProgrammingLayout,
  PlainStack as RoboticsLayout,
  PlainStack as SeedLayout,
  PlainStack as SoftSkillsLayout,
  PlainStack as VocabularyLayout,
  PlainStack as WorksheetLayout,
} from '@/ui/PlainStack';
