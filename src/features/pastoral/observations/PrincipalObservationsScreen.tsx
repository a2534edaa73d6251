/*
 * Shows the principal a growing list of observations under filter tabs, and a further tab with the
 * categories. The chosen tab sets the filters of the paged list, whose rows feed both the cards
 * and the counts on the tabs. A switch on a card calls release, and `keep` then decides from the
 * changed row whether it still belongs under the tab. The categories have their own query, so they
 * can fail while the observations are shown.
 */
import Eye from 'lucide-react-native/icons/eye';
import ImageIcon from 'lucide-react-native/icons/image';
import { useState } from 'react';
import { View } from 'react-native';
import type { ResultOf } from '@/api/graphql';
import { PrincipalHeader } from '@/common/headers/roleHeaders';
import { Answered, figure, useAsk } from '@/data/ask';
import { GrowingList } from '@/data/GrowingList';
import { usePagedList } from '@/data/paged';
import { EmptyCard } from '@/ui/Card';
import { ChipRow } from '@/ui/ChipRow';
import { Page } from '@/ui/Page';
import { Pill } from '@/ui/Pill';
import { RecordCard } from '@/ui/RecordCard';
import { capitalised } from '@/ui/text';
import { Colors, Spacing } from '@/ui/tokens';
import { GET_OBSERVATION_CATEGORIES, GET_STUDENT_OBSERVATIONS } from '../documents';
import { observationColors } from './kinds';
import { observationId } from './ObservationText';
import { ReviewCard } from './ReviewCard';
import { useRelease } from './useRelease';

/** The filter of each tab. */
const SHOWN = { all: {}, pending: { parentVisible: false }, visible: { parentVisible: true }, categories: {} };
/**
 * A key added to SHOWN becomes a chip by itself, but `counts` doesn't type-check until it has a
 * figure for it.
 */
type Tab = keyof typeof SHOWN;

/** All observations about students. The principal decides which of them the parents can read. */
export function PrincipalObservationsScreen() {
  const [tab, setTab] = useState<Tab>('all');
  // The wider type lets `keep` read parentVisible whichever tab is chosen; undefined means no
  // filter. The categories tab has an empty filter like "all", since the hook below runs on that
  // tab too.
  const filters: { parentVisible?: boolean } = SHOWN[tab];
  const list = usePagedList({
    query: GET_STUDENT_OBSERVATIONS,
    filters,
    // The same 50 as in `size`, so the two have to change together.
    page: (page) => ({ page, limit: 50 }),
    size: 50,
    read: ({ getStudentObservations: page }) => ({ rows: page.observations, total: page.total }),
    id: observationId,
    // An observation that was released or withdrawn here leaves the list at once, even if the list can't be reloaded.
    keep: ({ parentVisible }) => filters.parentVisible === undefined || filters.parentVisible === !!parentVisible,
  });
  // Asks for inactive categories too, unlike the teacher's form, and CategoryCard marks them.
  const categories = useAsk({
    query: GET_OBSERVATION_CATEGORIES,
    variables: { page: 1, limit: 100, search: '', activeOnly: false },
  });
  // `releasing` disables the switches of all cards, not just the one that was pressed.
  const [release, releasing] = useRelease();

  // Counts the loaded rows of the current tab, not the server's totals. With two rows under
  // Pending, released is 0, so Pending shows 2 and Visible 0. After one is released, `keep` drops
  // its row and the figures are 1 and 0.
  const released = list.rows.filter((one) => one.parentVisible).length;
  // figure gets the query as well as the number, so that a failed query shows a dash instead of a
  // 0 that looks like a real count.
  const counts: Record<Tab, string> = {
    all: figure(list, list.rows.length),
    pending: figure(list, list.rows.length - released),
    visible: figure(list, released),
    categories: figure(categories, categories.data?.getObservationCategories.categories?.length ?? 0),
  };
  return (
    <View style={{ flex: 1, backgroundColor: Colors.background }}>
      <PrincipalHeader title="Observations" subtitle="Review and release to parents" />
      <View style={{ padding: Spacing.base, paddingBottom: 0 }}>
        <ChipRow
          label="Show"
          scrolls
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
        <Page reload={categories.refetch} gap="md">
          <Answered card asked={categories}>
            {({ getObservationCategories: page }) =>
              page.categories?.length ? (
                page.categories.map((category) => (
                  <CategoryCard key={category.observationCategoryId} category={category} />
                ))
              ) : (
                <EmptyCard icon={ImageIcon} title="No categories found" />
              )
            }
          </Answered>
        </Page>
      ) : (
        <GrowingList
          list={list}
          id={observationId}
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

type Category = NonNullable<
  NonNullable<ResultOf<typeof GET_OBSERVATION_CATEGORIES>['getObservationCategories']>['categories']
>[number];

/**
 * The `||` gives an empty description the same fallback as a missing one. A missing isActive reads
 * as "Inactive".
 */
const CategoryCard = ({ category: { name, description, type, isActive } }: { category: Category }) => (
  <RecordCard
    icon={ImageIcon}
    tone={observationColors(type)}
    title={name ?? ''}
    lines={[description || 'No description']}
    badge={<Pill small text={isActive ? 'Active' : 'Inactive'} tone={isActive ? 'emerald' : 'slate'} />}
  />
);
