import { FlashList } from '@shopify/flash-list';
import FileText from 'lucide-react-native/icons/file-text';
import Plus from 'lucide-react-native/icons/plus';
import { useState } from 'react';
import { useWindowDimensions, View } from 'react-native';
import { Button } from '@/ui/Button';
import { Column, Line } from '@/ui/Card';
import { explain } from '@/ui/data';
import { FailureCard } from '@/ui/ErrorScreen';
import { Placeholder } from '@/ui/Placeholder';
import { ListFoot, usePagedList } from '@/ui/paged';
import { ReloadControl } from '@/ui/ReloadControl';
import { Colors, Spacing } from '@/ui/tokens';
import { useCascade } from '@/ui/useCascade';
import { Words } from '@/ui/Words';
import { DeleteDialog } from './DeleteDialog';
import { FilterSection } from './FilterSection';
import type { SetWork, WorkKind } from './kinds';
import { type Chosen, LEVELS, useClassChoices } from './useClassChoices';
import { BLUE, WorkCard } from './WorkCard';
import { type Opening, WorkForm } from './WorkForm';

const PAGE = 10;

/** What the signed-in person has set, as far as the filters let it through. */
function useSetWork(kind: WorkKind, { classId, sectionIds, subjectId }: Chosen) {
  const filters = {
    ...(classId && { classId }),
    ...(sectionIds && { sectionIds: [sectionIds] }),
    ...(subjectId && { subjectId }),
  };
  return usePagedList({
    query: kind.list,
    filters: { filters },
    page: (number) => kind.ask(filters, { skip: (number - 1) * PAGE, take: PAGE }),
    size: PAGE,
    read: (data) => {
      const { rows, total } = kind.read(data);
      return { rows: rows ?? [], total: total == null ? null : Number(total) };
    },
    id: (work) => kind.id(work) ?? '',
    // A correction sends everything back, so it must not begin with an old copy.
    fetchPolicy: 'no-cache',
  });
}

/** Sets homework or assignments, and corrects or deletes what the signed-in person has set. */
export function WorkManager({ kind }: { kind: WorkKind }) {
  const { words, noun } = kind;
  const classes = useClassChoices(!!kind.own);
  const filter = useCascade(LEVELS, {
    stays: (level, next, changed) => kind.keeps(changed, classes.fits(level, next)),
  });
  const list = useSetWork(kind, filter.values);
  const reload = () => Promise.all([list.restart(), kind.own ? classes.refetch() : undefined]);
  const [form, setForm] = useState<Opening>();
  const [doomed, setDoomed] = useState<SetWork>();

  // On a short phone they would leave no room for the list.
  const isFixed = useWindowDimensions().height >= 720 && kind.fixedTop;
  const top = (
    <View style={{ gap: Spacing.md, paddingBottom: Spacing.md }}>
      <Line apart>
        <Column>
          <Words heading size="md" bold>
            {words.title}
          </Words>
          {words.text ? (
            <Words size="sm" quiet>
              {words.text}
            </Words>
          ) : null}
        </Column>
        <Button
          label={words.add}
          icon={words.add.startsWith('+') ? undefined : Plus}
          spoken={`Add ${noun}`}
          color={BLUE}
          onPress={() => setForm({})}
        />
      </Line>
      <FilterSection kind={kind} classes={classes} filter={filter} />
    </View>
  );
  return (
    <View style={{ flex: 1, backgroundColor: Colors.background }}>
      {isFixed ? <View style={{ padding: Spacing.base, paddingBottom: 0 }}>{top}</View> : null}
      <FlashList
        data={list.rows}
        keyExtractor={(work) => kind.id(work) ?? ''}
        // New work stands at the top, where it is to be seen.
        maintainVisibleContentPosition={{ disabled: true }}
        refreshControl={kind.pulls ? <ReloadControl reload={reload} color={BLUE} /> : undefined}
        contentContainerStyle={{ padding: Spacing.base, paddingTop: isFixed ? 0 : Spacing.base }}
        onEndReached={list.loadMore}
        ListHeaderComponent={isFixed ? null : top}
        ListEmptyComponent={
          list.failed ? (
            <FailureCard text={explain(list.error)} onRetry={list.refetch} />
          ) : list.answered ? (
            <Placeholder icon={FileText} title={words.empty[0]} text={words.empty[1]} />
          ) : (
            <Placeholder text="Loading..." color={BLUE} />
          )
        }
        ListFooterComponent={<ListFoot list={list} color={BLUE} />}
        renderItem={({ item }) => (
          <WorkCard
            kind={kind}
            work={item}
            classes={classes}
            onEdit={() => setForm({ work: item })}
            onDelete={() => setDoomed(item)}
          />
        )}
      />
      <WorkForm
        kind={kind}
        classes={classes}
        opening={form}
        onClose={() => setForm(undefined)}
        onSaved={(saved) => {
          setForm((latest) => (latest === saved ? undefined : latest));
          list.restart();
        }}
      />
      <DeleteDialog
        kind={kind}
        work={doomed}
        onClose={() => setDoomed(undefined)}
        onDeleted={(deleted) => {
          setDoomed((latest) => (latest === deleted ? undefined : latest));
          list.restart();
        }}
      />
    </View>
  );
}
