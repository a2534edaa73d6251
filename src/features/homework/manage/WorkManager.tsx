import FileText from 'lucide-react-native/icons/file-text';
import Plus from 'lucide-react-native/icons/plus';
import { useState } from 'react';
import { useWindowDimensions, View } from 'react-native';
import { GrowingList } from '@/data/GrowingList';
import { usePagedList } from '@/data/paged';
import { Button } from '@/ui/Button';
import { Column, Line } from '@/ui/Card';
import { PageTitle } from '@/ui/PageTitle';
import { Colors, Spacing, Tones } from '@/ui/tokens';
import { useCascade } from '@/ui/useCascade';
import { Words } from '@/ui/Words';
import { DeleteDialog } from './DeleteDialog';
import { FilterSection } from './FilterSection';
import type { SetWork, WorkKind } from './kinds';
import { type Chosen, LEVELS, useClassChoices } from './useClassChoices';
import { WorkCard } from './WorkCard';
import { WorkForm } from './WorkForm';

const PAGE = 10;

/** The work that the signed-in person has set, page by page, for the chosen class, section and subject. */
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
    read: kind.read,
    id: kind.id,
    // Always ask the server: a correction sends the whole record, so the form must not begin with an old copy.
    fetchPolicy: 'no-cache',
  });
}

/** The screen on which people add homework or assignments, and correct or delete their own. */
export function WorkManager({ kind }: { kind: WorkKind }) {
  const { words, noun } = kind;
  const classes = useClassChoices(!!kind.onlyOwnClasses);
  const filter = useCascade(LEVELS, {
    stays: (level, next, changed) => kind.keeps(changed, classes.fits(level, next)),
  });
  const list = useSetWork(kind, filter.values);
  const reload = () => Promise.all([list.restart(), kind.onlyOwnClasses ? classes.refetch() : undefined]);
  const [form, setForm] = useState<{ work?: SetWork }>();
  const [doomed, setDoomed] = useState<SetWork>();
  const isThere = !!doomed && list.rows.some((one) => kind.id(one) === kind.id(doomed));

  // On a short phone the heading and the filters scroll with the list. Otherwise they would leave no room for it.
  const isFixed = useWindowDimensions().height >= 720 && kind.fixedTop;
  const top = (
    <>
      <Line apart>
        <Column>
          <PageTitle size="md" bold>
            {words.title}
          </PageTitle>
          {words.text ? (
            <Words size="sm" quiet>
              {words.text}
            </Words>
          ) : null}
        </Column>
        <Button
          label={words.add}
          icon={words.ownPlus ? undefined : Plus}
          spoken={`Add ${noun}`}
          color={Tones.blue.icon}
          onPress={() => setForm({})}
        />
      </Line>
      <FilterSection kind={kind} classes={classes} filter={filter} />
    </>
  );
  return (
    <View style={{ flex: 1, backgroundColor: Colors.background }}>
      <GrowingList
        list={{ ...list, restart: reload }}
        id={kind.id}
        color={Tones.blue.icon}
        header={
          isFixed ? (
            <View style={{ gap: Spacing.md, padding: Spacing.base, paddingBottom: Spacing.md }}>{top}</View>
          ) : null
        }
        top={isFixed ? undefined : top}
        reload={kind.pulls ? undefined : null}
        waiting="Loading..."
        empty={{ icon: FileText, title: words.empty[0], text: words.empty[1] }}
        row={(work) => (
          <WorkCard
            kind={kind}
            work={work}
            classes={classes}
            onEdit={() => setForm({ work })}
            onDelete={() => setDoomed(work)}
          />
        )}
      />
      {form ? <WorkForm kind={kind} classes={classes} work={form.work} onClose={() => setForm(undefined)} /> : null}
      <DeleteDialog
        kind={kind}
        // The dialog also closes when the answer to a deletion got lost and the list no longer has the work.
        work={isThere ? doomed : undefined}
        onClose={() => setDoomed(undefined)}
        onDeleted={(deleted) => setDoomed((latest) => (latest === deleted ? undefined : latest))}
      />
    </View>
  );
}
