/*
 * Takes the subject's id from the route, asks for that subject's curriculum and hands the answer
 * to `CurriculumTree`. It passes no `onMark`, so the marks are shown here but can't be pressed.
 */
import { useLocalSearchParams } from 'expo-router';
import BookOpen from 'lucide-react-native/icons/book-open';
import ChevronLeft from 'lucide-react-native/icons/chevron-left';
import { GET_SCHOOL_CURRICULUM_LESSON_PLAN } from '@/api/shared';
import { useGoBack } from '@/common/headers/useGoBack';
import { useAsk } from '@/data/ask';
import { unpaged } from '@/data/GrowingList';
import { Button } from '@/ui/Button';
import { ErrorScreen } from '@/ui/ErrorScreen';
import { CurriculumTree } from './CurriculumTree';

/** What the student's class learns in one subject, and which parts are completed. */
export function CurriculumDetailScreen() {
  const { subjectId = '' } = useLocalSearchParams<Record<string, string>>();
  const goBack = useGoBack();
  // Without an id the request is skipped, but the hook itself still has to run on each render.
  // That is why the check for a missing id comes after it.
  const asked = useAsk({
    query: GET_SCHOOL_CURRICULUM_LESSON_PLAN,
    variables: { subjectId },
    skip: !subjectId,
    whole: true,
  });
  if (!subjectId)
    return (
      <ErrorScreen title="Missing subject." text="Please choose one from the list.">
        <Button look="plain" icon={ChevronLeft} label="Go back" onPress={goBack} />
      </ErrorScreen>
    );
  return (
    <CurriculumTree
      list={unpaged(asked, asked.data?.getSchoolCurriculumLessonPlan)}
      empty={{ icon: BookOpen, text: 'No curriculum for this subject.' }}
      failure={{ retry: 'Retry' }}
    />
  );
}
