/*
 * Asks for the student's subjects, gives each one a colour and lists them as cards. Pressing a
 * card opens the curriculum route with the subject's id, which the detail screen reads back from
 * the route.
 */
import Book from 'lucide-react-native/icons/book';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { GET_SUBJECTS_QUERY } from '@/api/shared';
import { GlobalRefreshControl } from '@/common/GlobalRefreshControl';
import { openRoute } from '@/common/openRoute';
import { useAsk } from '@/data/ask';
import { GrowingList, unpaged } from '@/data/GrowingList';
import { Card, Line } from '@/ui/Card';
import { IconTitle } from '@/ui/IconTitle';
import { Pill } from '@/ui/Pill';
import { Colors, type Tone } from '@/ui/tokens';
import { Words } from '@/ui/Words';

/**
 * The order matters, since a subject gets its colour by its place in the list and not by its id.
 * If the server changes the order, the colours move too.
 */
const TONES: readonly Tone[] = ['indigo', 'emerald', 'amber', 'rose', 'sky', 'violet'];

/** The subjects of the student's class, each with its curriculum. */
export function CurriculumScreen() {
  const asked = useAsk({ query: GET_SUBJECTS_QUERY });
  // The remainder makes the colours start over when they run out: the seventh subject has `at` 6,
  // and 6 % 6 is 0, so it is indigo again. Before an answer arrives the list is empty, which also
  // hides the heading with the count.
  const subjects = (asked.data?.getStudentSubjects.subjects ?? []).map((one, at) => ({
    ...one,
    tone: TONES[at % TONES.length] as Tone,
  }));
  return (
    <GrowingList
      list={unpaged(asked, subjects)}
      id={({ subjectId }) => subjectId ?? ''}
      reload={<GlobalRefreshControl />}
      top={
        subjects.length ? (
          <Line>
            <Words heading size="sm" bold quiet>
              SUBJECTS
            </Words>
            <Pill small tone="indigo" text={String(subjects.length)} />
          </Line>
        ) : undefined
      }
      row={({ subjectId, subjectName, subjectType, tone }) => (
        <Card onPress={() => openRoute('/(mainScreen)/curriculum/[subjectId]', { subjectId: subjectId ?? '' })}>
          <IconTitle icon={Book} tone={tone} title={subjectName} text={subjectType}>
            <ChevronRight size={20} color={Colors.textTertiary} />
          </IconTitle>
        </Card>
      )}
      waiting="Loading subjects..."
      empty={{ icon: Book, title: 'No Subjects', text: 'No subjects found for your class.' }}
      failure={{ title: 'Could not load', text: 'Pull to retry loading subjects.' }}
    />
  );
}
