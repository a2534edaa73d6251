import { useApolloClient } from '@apollo/client/react';
import Eye from 'lucide-react-native/icons/eye';
import EyeOff from 'lucide-react-native/icons/eye-off';
import ImageIcon from 'lucide-react-native/icons/image';
import { useState } from 'react';
import { ScrollView, Switch, View } from 'react-native';
import type { ResultOf } from '@/api/graphql';
import { PrincipalHeader } from '@/shell/roleHeaders';
import { Card, Column, EmptyCard, Line } from '@/ui/Card';
import { ChipRow } from '@/ui/ChipRow';
import { noteChange } from '@/ui/changes';
import { Answered, figure, type Outcome, useAsk, useSend } from '@/ui/data';
import { GrowingList, totalOf } from '@/ui/GrowingList';
import { Pill } from '@/ui/Pill';
import { usePagedList } from '@/ui/paged';
import { RecordCard } from '@/ui/RecordCard';
import { ReloadControl } from '@/ui/ReloadControl';
import { capitalised, firstText, joinParts } from '@/ui/text';
import { Colors, RoleColors, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import {
  GET_OBSERVATION_CATEGORIES,
  GET_STUDENT_OBSERVATIONS,
  TOGGLE_OBSERVATION_PARENT_VISIBILITY,
} from '../documents';
import { observationColors } from './kinds';
import { type Observation, ObservationText, observationId } from './ObservationText';

const COLOR = RoleColors.Principal.primary;
const GREEN = '#047857';

/** Which observations a tab asks for. */
const SHOWN = { all: {}, pending: { parentVisible: false }, visible: { parentVisible: true }, categories: {} };
type Tab = keyof typeof SHOWN;

/** What teachers have written down about students, and which of it the parents may read. */
export function PrincipalObservationsScreen() {
  const [tab, setTab] = useState<Tab>('all');
  const filters: { parentVisible?: boolean } = SHOWN[tab];
  const list = usePagedList({
    query: GET_STUDENT_OBSERVATIONS,
    filters,
    page: (page) => ({ page, limit: 50 }),
    size: 50,
    read: ({ getStudentObservations: page }) => ({ rows: page?.observations ?? [], total: totalOf(page) }),
    id: observationId,
    // What was released or withdrawn here leaves its list at once, also when that can't be loaded again.
    keep: ({ parentVisible }) => filters.parentVisible === undefined || filters.parentVisible === !!parentVisible,
  });
  const categories = useAsk({
    query: GET_OBSERVATION_CATEGORIES,
    variables: { page: 1, limit: 100, search: '', activeOnly: false },
  });
  const [release, releasing] = useRelease();

  const released = list.rows.filter((one) => one.parentVisible).length;
  const counts: Record<Tab, string> = {
    all: figure(list, list.rows.length),
    pending: figure(list, list.rows.length - released),
    visible: figure(list, released),
    categories: figure(categories, categories.data?.getObservationCategories?.categories?.length ?? 0),
  };
  return (
    <View style={{ flex: 1, backgroundColor: Colors.background }}>
      <PrincipalHeader title="Observations" subtitle="Review and release to parents" />
      <View style={{ padding: Spacing.base, paddingBottom: 0 }}>
        <ChipRow
          label="Show"
          labelled={false}
          scrolls
          color={COLOR}
          items={(Object.keys(SHOWN) as Tab[]).map((value) => ({
            value,
            label: capitalised(value),
            text: counts[value],
          }))}
          value={tab}
          onSelect={setTab}
        />
      </View>
      {tab === 'categories' ? (
        <ScrollView
          refreshControl={<ReloadControl reload={categories.refetch} color={COLOR} />}
          contentContainerStyle={{ flexGrow: 1, gap: Spacing.md, padding: Spacing.base }}
        >
          <Answered card asked={categories}>
            {(answer) =>
              answer.getObservationCategories?.categories?.map((category) => (
                <CategoryCard key={category.observationCategoryId} category={category} />
              ))
            }
          </Answered>
        </ScrollView>
      ) : (
        <GrowingList
          list={list}
          id={observationId}
          color={COLOR}
          waiting="Loading..."
          empty={
            <EmptyCard
              icon={Eye}
              title="No observations found"
              text="New records from teachers and principals will appear here."
            />
          }
          row={(observation) => (
            <ReviewCard
              observation={observation}
              disabled={releasing}
              onRelease={(visible) => release(observation, visible)}
            />
          )}
        />
      )}
    </View>
  );
}

/** Releases an observation to the parents, or withdraws it. The answer stands in all lists at once. */
function useRelease() {
  const client = useApolloClient();
  const [send, sending] = useSend(TOGGLE_OBSERVATION_PARENT_VISIBILITY);
  async function release({ observationId, student }: Observation, visible: boolean) {
    if (!observationId) return;
    /** After a lost answer the principal must not read "withheld" of what the parents see. */
    async function arrived() {
      const variables = { page: 1, limit: 50, studentId: student?.studentId };
      const { data } = await client
        .query({ query: GET_STUDENT_OBSERVATIONS, variables, fetchPolicy: 'network-only' })
        .catch(() => ({ data: undefined }));
      const stored = data?.getStudentObservations?.observations?.find((one) => one.observationId === observationId);
      return stored?.parentVisible === visible;
    }
    const words: Outcome = {
      refused: ['Not updated', 'Visibility was not changed.'],
      failed: ['Error', 'Failed to update visibility.'],
      errors: 'refused',
      onRefused: noteChange,
      arrived,
    };
    await send({ observationId, visible }, { words });
  }
  return [release, sending] as const;
}

type ReviewCardProps = { observation: Observation; disabled: boolean; onRelease: (visible: boolean) => void };

function ReviewCard({ observation, disabled, onRelease }: ReviewCardProps) {
  const { student, category, recorder, recordedByRole } = observation;
  const visible = observation.parentVisible === true;
  const Picture = visible ? Eye : EyeOff;
  const name = firstText(student?.fullName, 'Student');
  const place = joinParts([student?.className || '-', student?.sectionName], ' ');
  return (
    <Card>
      <Line apart top>
        <Column>
          <Words size="md" bold>
            {name}
          </Words>
          <Words size="sm" quiet>
            {joinParts([place, student?.rollNumber && `Roll ${student.rollNumber}`], ' · ')}
          </Words>
        </Column>
        <Pill small text={capitalised(category?.type ?? 'other')} colors={observationColors(category?.type)} />
      </Line>
      <ObservationText observation={observation} />
      <Line apart>
        <Column>
          <Words size="xs" quiet>
            Recorded by
          </Words>
          <Words size="sm" strong>
            {firstText(recorder?.name, recordedByRole)}
          </Words>
        </Column>
        <Picture size={20} color={visible ? GREEN : Colors.textSecondary} />
        <Switch
          accessibilityLabel={`Visible to the parents of ${name}`}
          value={visible}
          disabled={disabled}
          onValueChange={onRelease}
          trackColor={{ false: '#64748B', true: '#6EE7B7' }}
          thumbColor={visible ? GREEN : '#FFFFFF'}
        />
      </Line>
    </Card>
  );
}

type Category = NonNullable<
  NonNullable<ResultOf<typeof GET_OBSERVATION_CATEGORIES>['getObservationCategories']>['categories']
>[number];

const CategoryCard = ({ category: { name, description, type, isActive } }: { category: Category }) => (
  <RecordCard
    icon={ImageIcon}
    tone={observationColors(type)}
    title={name ?? ''}
    lines={[description || 'No description']}
    badge={<Pill small text={isActive ? 'Active' : 'Inactive'} tone={isActive ? 'emerald' : 'slate'} />}
  />
);
