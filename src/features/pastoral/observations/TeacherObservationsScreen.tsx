/*
 * Puts the form for a new observation on top of the teacher's own recorded ones. The form is the
 * `top` of the growing list, not a sibling above it, so it is part of the same list as the rows.
 * The two share no props or state here: what links them is the query, whose first page the form
 * also names to compare a sent observation with.
 */
import Camera from 'lucide-react-native/icons/camera';
import CheckCircle from 'lucide-react-native/icons/circle-check-big';
import { View } from 'react-native';
import { GrowingList } from '@/data/GrowingList';
import { usePagedList } from '@/data/paged';
import { AboveKeyboard } from '@/ui/AboveKeyboard';
import { EmptyCard } from '@/ui/Card';
import { Pill } from '@/ui/Pill';
import { RecordCard } from '@/ui/RecordCard';
import { capitalised, firstText } from '@/ui/text';
import { Colors, RoleColors, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { GET_MY_RECORDED_OBSERVATIONS } from '../documents';
import { observationColors } from './kinds';
import { ObservationForm } from './ObservationForm';
import { type Observation, observationId } from './ObservationText';

/** The form for a new observation, and the teacher's earlier ones below it. */
export function TeacherObservationsScreen() {
  const list = usePagedList({
    query: GET_MY_RECORDED_OBSERVATIONS,
    filters: {},
    // For page 1 these are the same variables as in the form's `latest`. Change the limit there,
    // in its compareWithSent and in `size` along with this one.
    page: (page) => ({ page, limit: 20 }),
    size: 20,
    read: ({ getMyRecordedObservations: page }) => ({ rows: page.observations, total: page.total }),
    id: observationId,
  });
  return (
    <View style={{ flex: 1, backgroundColor: Colors.background }}>
      <AboveKeyboard>
        <GrowingList
          list={list}
          id={observationId}
          row={(observation) => <OwnObservation observation={observation} />}
          color={RoleColors.Teacher.primary}
          reload={null}
          empty={<EmptyCard icon={Camera} title="No observations recorded yet." />}
          top={
            <View style={{ gap: Spacing.lg }}>
              <ObservationForm />
              <Words heading size="lg" bold>
                My Observations
              </Words>
            </View>
          }
        />
      </AboveKeyboard>
    </View>
  );
}

/**
 * Shows the release state without a way to change it; a missing parentVisible reads as "Pending".
 * The type comes from GET_STUDENT_OBSERVATIONS, so the rows of this screen's own query have to
 * keep fitting it. Index 1 of the colours is the text colour, and a category without a type gets
 * both the word and the colour of "other".
 */
const OwnObservation = ({ observation: { student, category, parentVisible, note } }: { observation: Observation }) => (
  <RecordCard
    title={firstText(student?.fullName, 'Student')}
    lines={[category?.name]}
    badge={
      <Pill
        small
        icon={CheckCircle}
        text={parentVisible ? 'Visible' : 'Pending'}
        tone={parentVisible ? 'emerald' : 'slate'}
      />
    }
  >
    <Words>{note}</Words>
    <Words size="sm" strong color={observationColors(category?.type)[1]}>
      {capitalised(category?.type ?? 'other')}
    </Words>
  </RecordCard>
);
