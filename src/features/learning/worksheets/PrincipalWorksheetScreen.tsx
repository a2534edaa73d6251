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

const SIZE = 50;
const color = RoleColors.Principal.primary;

const TABS = [
  ['assigned', 'Assigned'],
  ['library', 'Library'],
] as const;
const FILTERS = [
  ['class', 'All classes'],
  ['subject', 'All subjects'],
] as const;
const texts = {
  assigned: ['Assigned in this school', 'No worksheets have been assigned yet.'],
  library: ['Worksheet library', 'No library worksheets match these filters.'],
};

/** The worksheets that the school has handed out, and all those that it can. */
export function PrincipalWorksheetScreen() {
  const [tab, setTab] = useState<keyof typeof texts>('assigned');
  const [search, setSearch] = useState('');
  const { values, select } = useCascade(['class', 'subject']);
  const [assigning, setAssigning] = useState<WorksheetRecord>();
  const school = useClassSubjects();
  const choices = { class: school.classes, subject: school.subjectsIn(values.class) };

  const wanted = {
    search: search.trim() || undefined,
    classId: values.class || undefined,
    // Worksheets of the library know a subject by its name.
    subject: choices.subject.items.find(({ value }) => value === values.subject)?.label ?? undefined,
    assignedOnly: tab === 'assigned' || undefined,
  };
  const worksheets = usePagedList({
    query: LIST_WORKSHEETS,
    filters: { input: wanted },
    page: (page) => ({ input: { page, limit: SIZE, ...wanted } }),
    size: SIZE,
    read: ({ listWorksheets: page }) => ({ rows: page.items, total: page.total }),
    id: ({ worksheetId }) => worksheetId,
    whole: true,
  });
  const total = worksheets.total ?? worksheets.rows.length;
  const [subtitle, none] = texts[tab];

  return (
    <View style={{ flex: 1, backgroundColor: Colors.background }}>
      <QuickAccessHeader role="Principal" title="Worksheets" subtitle={subtitle} />
      <Tabs tabs={TABS} value={tab} onSelect={setTab} />
      <GrowingList
        // The other worksheets begin at the top.
        key={tab}
        list={worksheets}
        id={({ worksheetId }) => worksheetId}
        top={
          <>
            <Card>
              <SearchField placeholder="Search worksheets" value={search} onChange={setSearch} />
              <Line top>
                {FILTERS.map(([level, everything]) => {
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
          // A late answer closes no sheet that was opened since.
          onClose={() => setAssigning((now) => (now === assigning ? undefined : now))}
        />
      ) : null}
    </View>
  );
}

/** The class that was given the worksheet. */
function Target({ worksheet, school }: { worksheet: WorksheetRecord; school: ClassSubjects }) {
  const [first] = worksheet.assignments ?? [];
  if (!first) return null;
  const { classId, sectionIds, subjectIds, assignedAt } = first;
  const day = deviceDate(assignedAt);
  return (
    <Box title="Assigned target">
      <Words size="sm" lines={2}>
        {`${school.className(classId)} | ${sectionIds?.length ?? 0} section(s) | ${subjectIds?.length ?? 0} subject(s)`}
      </Words>
      {day ? <Words size="sm" quiet>{`Assigned ${day}`}</Words> : null}
    </Box>
  );
}
