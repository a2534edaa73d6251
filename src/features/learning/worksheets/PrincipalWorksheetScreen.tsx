/*
 * Lets a principal page through worksheets and assign one of them to a class. The tab, the search
 * text and the two filters are held here, and each render turns them into `wanted`, which goes
 * along with each page request. Classes and subjects come from one `useClassSubjects` call, shared
 * by the filters, the target box on a card and the assign sheet. Pressing a card's button stores
 * its worksheet, which mounts the sheet, and closing the sheet clears it again.
 */
import Layers from 'lucide-react-native/icons/layers';
import Send from 'lucide-react-native/icons/send';
import { useState } from 'react';
import { View } from 'react-native';
import { LIST_WORKSHEETS } from '@/api/principal';
import { deviceDate } from '@/calendar/written';
import { QuickAccessHeader } from '@/common/headers/QuickAccessHeader';
import { GrowingList } from '@/data/GrowingList';
import { usePagedList } from '@/data/paged';
import { Button } from '@/ui/Button';
import { Card, EmptyCard, Line } from '@/ui/Card';
import { SearchField } from '@/ui/SearchField';
import { Select } from '@/ui/Select';
import { Tabs } from '@/ui/Tabs';
import { capitalised } from '@/ui/text';
import { Colors, RoleColors } from '@/ui/tokens';
import { useCascade } from '@/ui/useCascade';
import { Words } from '@/ui/Words';
import { AssignSheet } from './AssignSheet';
import { type ClassSubjects, useClassSubjects } from './useClassSubjects';
import { Box, WorksheetCard, type WorksheetRecord } from './WorksheetCard';

/**
 * Goes to the server as `limit` and to the paged list as `size`, so the two can't disagree. The
 * tests spell out 50 in the inputs they expect.
 */
const SIZE = 50;
const color = RoleColors.Principal.primary;

const TABS = [
  ['assigned', 'Assigned'],
  ['library', 'Library'],
] as const;
/**
 * The first entry must be a level of the cascade and a key of `choices`. Capitalised, it is also
 * the field's label, by which the tests find it. The second entry names the choice with the value
 * '', which means no filter.
 */
const FILTERS = [
  ['class', 'All classes'],
  ['subject', 'All subjects'],
] as const;
/**
 * For each tab, the subtitle of the header and then the text of the empty list.
 */
const texts = {
  assigned: ['Assigned in this school', 'No worksheets have been assigned yet.'],
  library: ['Worksheet library', 'No library worksheets match these filters.'],
};

/** A tab for the worksheets that were assigned in this school, and a tab for the library of all worksheets. */
export function PrincipalWorksheetScreen() {
  const [tab, setTab] = useState<keyof typeof texts>('assigned');
  // Keeps the text as typed, with outer blanks. Trimming it here would swallow the blank between
  // two words while someone is still typing.
  const [search, setSearch] = useState('');
  const { values, select } = useCascade(['class', 'subject']);
  // Holds the record itself, since `onClose` compares by identity to tell whether this worksheet's
  // sheet is still the open one.
  const [assigning, setAssigning] = useState<WorksheetRecord>();
  const school = useClassSubjects();
  // The subjects follow the chosen class: one that lists only `s0` offers only that subject, while
  // one with an empty list, or no class at all, offers them all.
  const choices = { class: school.classes, subject: school.subjectsIn(values.class) };

  // Filters that aren't set become undefined instead of '' or false, and JSON leaves such keys out
  // of the request. "al " gives the same search as "al", so a trailing blank asks nothing new. A
  // test compares the sent input as text, so the order of these keys counts too.
  const wanted = {
    search: search.trim() || undefined,
    classId: values.class || undefined,
    // The server wants the subject's name, since worksheets don't hold the id of their subject.
    subject: choices.subject.items.find(({ value }) => value === values.subject)?.label ?? undefined,
    assignedOnly: tab === 'assigned' || undefined,
  };
  const worksheets = usePagedList({
    query: LIST_WORKSHEETS,
    filters: { input: wanted },
    // Spreads the same `wanted` that identifies the list in `filters`, so that later pages are
    // asked for with the same filters as the first.
    page: (page) => ({ input: { page, limit: SIZE, ...wanted } }),
    size: SIZE,
    read: ({ listWorksheets: page }) => ({ rows: page.items, total: page.total }),
    id: ({ worksheetId }) => worksheetId,
    whole: true,
  });
  // Without a total from the server, this counts the rows loaded so far: 50 loaded rows read "50
  // worksheets", even if more pages follow.
  const total = worksheets.total ?? worksheets.rows.length;
  const [subtitle, none] = texts[tab];

  // A new tab mounts the list anew, but the search, the filters and the open sheet live outside it
  // and survive. After "al" and Music on one tab, the other tab is asked for "al" and Music as
  // well.
  return (
    <View style={{ flex: 1, backgroundColor: Colors.background }}>
      <QuickAccessHeader role="Principal" title="Worksheets" subtitle={subtitle} />
      <Tabs tabs={TABS} value={tab} onSelect={setTab} />
      <GrowingList
        // Scroll to the top when the tab changes.
        key={tab}
        list={worksheets}
        id={({ worksheetId }) => worksheetId}
        top={
          <>
            <Card>
              <SearchField placeholder="Search worksheets" value={search} onChange={setSearch} />
              <Line top>
                {FILTERS.map(([level, everything]) => {
                  // `asked` is whatever the choices hold besides their items, such as the loading
                  // state, and goes to the field as it is. The items are taken out because the
                  // "all" choice has to stand before them.
                  const { items, ...asked } = choices[level];
                  return (
                    <Select
                      look="filter"
                      key={level}
                      small={false}
                      label={capitalised(level)}
                      placeholder={everything}
                      items={[{ label: everything, value: '' }, ...items]}
                      value={values[level]}
                      onSelect={(value) => select(level, value)}
                      color={color}
                      {...asked}
                      style={{ flex: 1 }}
                    />
                  );
                })}
              </Line>
            </Card>
            {worksheets.answered || worksheets.loading ? (
              <Words size="sm" quiet aria-live="polite">
                {worksheets.loading && !worksheets.rows.length
                  ? 'Loading worksheets...'
                  : `${total} worksheet${total === 1 ? '' : 's'}`}
              </Words>
            ) : null}
          </>
        }
        row={(worksheet) => (
          <WorksheetCard
            worksheet={worksheet}
            libraryTone="amber"
            assigned={<Target worksheet={worksheet} school={school} />}
          >
            <Button icon={Send} label="Assign to class" of={worksheet.title} onPress={() => setAssigning(worksheet)} />
          </WorksheetCard>
        )}
        empty={<EmptyCard icon={Layers} title="No worksheets found" text={none} />}
        failure={{ title: 'Could not load worksheets' }}
      />
      {assigning ? (
        <AssignSheet
          worksheet={assigning}
          school={school}
          // If the answer comes late, another worksheet's sheet may be open. That one must stay open.
          onClose={() => setAssigning((now) => (now === assigning ? undefined : now))}
        />
      ) : null}
    </View>
  );
}

/** The first class to which the worksheet was assigned. */
function Target({ worksheet, school }: { worksheet: WorksheetRecord; school: ClassSubjects }) {
  // Null and an empty list both leave `first` undefined, so the card then has no target box.
  const [first] = worksheet.assignments ?? [];
  if (!first) return null;
  // Further assignments aren't mentioned. Class 9 with sections A and B and one subject reads
  // "Class 9 | 2 section(s) | 1 subject(s)".
  const { classId, sectionIds, subjectIds, assignedAt } = first;
  const day = deviceDate(assignedAt);
  return (
    <Box title="Assigned target">
      <Words size="sm" lines={2}>
        {`${school.className(classId) || '—'} | ${sectionIds?.length ?? 0} section(s) | ${subjectIds?.length ?? 0} subject(s)`}
      </Words>
      {day ? <Words size="sm" quiet>{`Assigned ${day}`}</Words> : null}
    </Box>
  );
}
