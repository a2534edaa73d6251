/*
 * Lists the observations about one child, with chips above the list for the child and the type.
 * The screen itself keeps just these two choices and derives the rest on each render: they become
 * the filters of a paged query, whose rows are drawn as cards. As long as no child is known the
 * query is skipped, and the state of loading the children is shown in place of the list's own.
 */
import Eye from 'lucide-react-native/icons/eye';
import { useState } from 'react';
import { View } from 'react-native';
import { deviceDate } from '@/calendar/written';
import { useChildren } from '@/common/people/children';
import { classLabel } from '@/common/words';
import { GrowingList } from '@/data/GrowingList';
import { usePagedList } from '@/data/paged';
import { Card, EmptyCard, Line } from '@/ui/Card';
import { ChipRow } from '@/ui/ChipRow';
import { IconTitle } from '@/ui/IconTitle';
import { Pill } from '@/ui/Pill';
import { capitalised, firstText, joinParts } from '@/ui/text';
import { Colors, RoleColors } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { GET_PARENT_STUDENT_OBSERVATIONS } from './documents';
import { type ObservationType, observationChips, observationColors } from './observations/kinds';
import { type Observation, ObservationText, observationId } from './observations/ObservationText';

/**
 * Colours the chips of the children, and those of the types while "all" is chosen, which has no
 * colour of its own.
 */
const { primary } = RoleColors.Parent;
const HINT = 'Approved positive notes, concerns, and discipline updates will appear here.';

/** The observations about a child that the principal has released to the parents. */
export function ParentObservationsScreen() {
  // `family` is the rest of the hook's result, with `loading`, `error` and `refetch`. Spread over
  // the list further down, it replaces the fields of the same name, so its position after `list`
  // matters.
  const { children, ...family } = useChildren();
  const [chosen, choose] = useState('');
  // Nothing chosen means the first child. Since this is derived and not stored, the first child is
  // selected as soon as the children arrive, without an effect. The empty string remains when
  // there is no child or no id, and it stops the query through `skip`.
  const studentId = chosen || children?.[0]?.studentId || '';
  const [type, setType] = useState<ObservationType | 'all'>('all');

  // For "all" the spread of `false` adds nothing, so the filters are just the student's id.
  // Otherwise "all" would go to the server as if it were a type.
  const list = usePagedList({
    query: GET_PARENT_STUDENT_OBSERVATIONS,
    filters: { studentId, ...(type !== 'all' && { type }) },
    // The limit is the same number as `size` below; change both together.
    page: (page) => ({ page, limit: 50 }),
    size: 50,
    read: ({ getParentStudentObservations: page }) => ({ rows: page.observations, total: page.total }),
    id: observationId,
    skip: !studentId,
    // Never from the cache, since the principal may have withdrawn an observation.
    fetchPolicy: 'no-cache',
  });
  // Until the children are loaded, the list shows that they are loading or that this has failed.
  const shown = studentId ? list : { ...list, ...family, trouble: family.error, restart: family.refetch };
  return (
    <View style={{ flex: 1, backgroundColor: Colors.background }}>
      <GrowingList
        list={shown}
        id={observationId}
        row={(observation) => <ObservationCard observation={observation} />}
        waiting="Loading..."
        empty={<EmptyCard icon={Eye} title="No observations released" text={HINT} />}
        top={
          <>
            <Card>
              <IconTitle
                icon={Eye}
                tone="violet"
                heading
                title="Released Observations"
                text="Only items approved by the principal are shown here."
              />
            </Card>
            <ChipRow
              label="Student"
              scrolls
              color={primary}
              items={(children ?? []).map((child) => ({
                value: child.studentId ?? '',
                label: child.studentName,
                text: joinParts([classLabel(child.studentClass) || 'Class -', child.studentSection], ' '),
              }))}
              value={studentId}
              onSelect={choose}
              isLoading={family.loading}
            />
            <ChipRow
              label="Type"
              scrolls
              color={type === 'all' ? primary : observationColors(type)[1]}
              items={observationChips}
              value={type}
              onSelect={setType}
            />
          </>
        }
      />
    </View>
  );
}

/**
 * Shows the date of the observation, or that of its record when the first gives none; "Invalid
 * Date" appears only when both fail. An observation without a category is labelled as "other". For
 * the recorder, the name is offered first, then the role, then the word "school".
 */
function ObservationCard({ observation }: { observation: Observation }) {
  const { category, observedAt, createdAt, recorder, recordedByRole } = observation;
  return (
    <Card>
      <Line apart>
        <Pill small text={capitalised(category?.type ?? 'other')} colors={observationColors(category?.type)} />
        <Words size="sm" quiet>
          {deviceDate(observedAt) || deviceDate(createdAt) || 'Invalid Date'}
        </Words>
      </Line>
      <ObservationText observation={observation} />
      <Words size="sm" quiet>
        {`Recorded by ${firstText(recorder?.name, recordedByRole, 'school')}`}
      </Words>
    </Card>
  );
}
