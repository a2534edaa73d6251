/*
 * Shows the checked texts of this phone, with a search field above them and a way to the camera.
 * What is typed becomes `search` after a pause, `useGrammarRecords` loads the records for it page
 * by page, and `GrowingList` draws them. A press on a row opens the detail route with the record's
 * id, which travels as text and is turned back into a number there.
 */
import Camera from 'lucide-react-native/icons/camera';
import FileText from 'lucide-react-native/icons/file-text';
import { useState } from 'react';
import { View } from 'react-native';
import { GlobalRefreshControl } from '@/common/GlobalRefreshControl';
import { openRoute } from '@/common/openRoute';
import { readInstant } from '@/core/schoolTime';
import { GrowingList } from '@/data/GrowingList';
import { BelowStatusBar } from '@/ui/BelowStatusBar';
import { Button } from '@/ui/Button';
import { Card, Line } from '@/ui/Card';
import { PageTitle } from '@/ui/PageTitle';
import { Pill } from '@/ui/Pill';
import { SearchField } from '@/ui/SearchField';
import { Spacing } from '@/ui/tokens';
import { useDebounce } from '@/ui/useDebounce';
import { Words } from '@/ui/Words';
import { correctionsIn, type GrammarRecord, textOf } from './records';
import { useGrammarRecords } from './useGrammarRecords';

/** The texts whose grammar was checked on this phone. */
export function GrammarListScreen() {
  const [typed, type] = useState('');
  // Follows `typed` once nothing has changed for 300 milliseconds, so a quickly typed word costs
  // one query and not one for each letter. Because of the trimming, " new " searches for "new",
  // and spaces alone are no search.
  const search = useDebounce(typed.trim(), 300);
  const list = useGrammarRecords(search);
  // The text for an empty list depends on `search` and not on `typed`, so that it speaks of the
  // query that was really made.
  return (
    <BelowStatusBar>
      <View style={{ gap: Spacing.md, padding: Spacing.base, paddingBottom: 0 }}>
        <GrammarHeader loading={list.loading} onCapture={() => openRoute('/(mainScreen)/grammar/capture')} />
        <SearchField
          label="Search grammar records"
          placeholder="Search grammar records..."
          value={typed}
          onChange={type}
        />
      </View>
      <GrowingList
        list={list}
        id={({ id }) => String(id)}
        reload={<GlobalRefreshControl />}
        row={({ corrections, ...record }) => (
          <GrammarRecordItem
            {...record}
            correctionsJson={corrections}
            onPress={(id) => openRoute('/(mainScreen)/grammar/view', { id: String(id) })}
          />
        )}
        empty={{
          icon: FileText,
          text: search ? 'No matching grammar records.' : 'No records yet. Tap Capture to start.',
        }}
      />
    </BelowStatusBar>
  );
}

type GrammarHeaderProps = { title?: string; loading?: boolean; onCapture: () => void };

/**
 * The button is busy while the list loads, and shows "Processing..." in that time.
 */
const GrammarHeader = ({ title = 'Grammar Checker', loading = false, onCapture }: GrammarHeaderProps) => (
  <Line apart>
    <PageTitle size="xl" bold>
      {title}
    </PageTitle>
    <Button label="Capture" icon={Camera} busy={loading} busyLabel="Processing..." onPress={onCapture} />
  </Line>
);

/**
 * Takes the fields of a record singly, with `corrections` under another name to show that it is
 * still the stored text and not yet a list.
 */
type GrammarRecordItemProps = Omit<GrammarRecord, 'corrections'> & {
  correctionsJson: string | null;
  onPress: (id: number) => void;
};

/**
 * The count comes from reading the stored text at each render; a text that isn't a list, such as
 * "no list", counts as 0. A `createdAt` that can't be read as a time leaves its line empty.
 */
const GrammarRecordItem = ({ id, createdAt, original, correctionsJson, onPress }: GrammarRecordItemProps) => (
  <Card onPress={() => onPress(id)}>
    <Words size="sm" quiet>
      {readInstant(createdAt)?.toLocaleString()}
    </Words>
    <Words lines={2}>{textOf({ original })}</Words>
    <Line>
      <Pill small tone="indigo" text={`${correctionsIn(correctionsJson).length} corrections`} />
    </Line>
  </Card>
);
