/*
 * The screen is one growing list whose top holds the form, so form and earlier visits scroll
 * together. `usePeople` is called here and not in the form, because the reload must restart its
 * two lists along with the visits. The screen also holds which visit is unfolded, and the cards
 * report presses back to it.
 */
import { useContext, useState } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { GrowingList } from '@/data/GrowingList';
import { usePagedList } from '@/data/paged';
import { HeaderShownContext } from '@/platform/router';
import { usePageTitle } from '@/platform/usePageTitle';
import { AboveKeyboard } from '@/ui/AboveKeyboard';
import { EmptyCard } from '@/ui/Card';
import { ReloadControl } from '@/ui/ReloadControl';
import { Colors, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { GET_MY_HOME_VISITS } from '../documents';
import { usePeople } from './people';
import { type Visit, VisitCard } from './VisitCard';
import { VisitForm } from './VisitForm';

const visitId = ({ homeVisitId }: Visit) => homeVisitId ?? '';

/** The form for a visit to a student's home, and the person's earlier visits below it. */
export function HomeVisitScreen() {
  usePageTitle('Home Visits');
  const people = usePeople();
  const visits = usePagedList({
    query: GET_MY_HOME_VISITS,
    filters: { filters: {} },
    // The page length stands here and in `size`, so change both together.
    page: (page) => ({ pagination: { page, limit: 30 } }),
    size: 30,
    read: ({ getMyHomeVisits: page }) => ({ rows: page.visits, total: page.total }),
    id: visitId,
  });
  // Holds a single ID, so unfolding one visit folds the one before. An empty string means that
  // none is unfolded, and pressing the open visit sets it back to that.
  const [open, setOpen] = useState('');
  // Settles when all three lists have restarted, or as soon as one of them fails.
  const reload = () => Promise.all([people.students.restart(), people.parents.restart(), visits.restart()]);

  // Only the teachers' stack has a header for this screen. Without one the screen keeps clear of the status bar itself.
  const { top } = useSafeAreaInsets();
  const paddingTop = useContext(HeaderShownContext) ? 0 : top;
  return (
    <View style={{ flex: 1, paddingTop, backgroundColor: Colors.background }}>
      <AboveKeyboard>
        <GrowingList
          list={visits}
          id={visitId}
          reload={<ReloadControl reload={reload} />}
          row={(visit) => (
            <VisitCard
              visit={visit}
              open={visitId(visit) === open}
              onPress={() => setOpen((latest) => (latest === visitId(visit) ? '' : visitId(visit)))}
            />
          )}
          empty={<EmptyCard title="No home visits recorded yet." />}
          top={
            <View style={{ gap: Spacing.lg }}>
              <VisitForm people={people} />
              <Words heading size="lg" bold>
                My Visits
              </Words>
            </View>
          }
        />
      </AboveKeyboard>
    </View>
  );
}
