/*
 * Reads one record from the phone's database by the route's `id` and shows its text above a table
 * of corrections. `Answered` stands between the query and the page, which is drawn only from an
 * answer. A record that doesn't exist still gives a page, with no corrections in its table.
 */
import { useLocalSearchParams } from 'expo-router';
import { GlobalRefreshControl } from '@/common/GlobalRefreshControl';
import { Answered } from '@/data/ask';
import { usePageTitle } from '@/platform/usePageTitle';
import { BelowStatusBar } from '@/ui/BelowStatusBar';
import { Card, Line } from '@/ui/Card';
import { Page } from '@/ui/Page';
import { Section } from '@/ui/Section';
import { Words } from '@/ui/Words';
import { useLocalData } from '../useLocalData';
import { correctionsIn, ensureGrammarTable, type GrammarCorrection, getGrammarRecord, textOf } from './records';

/** One checked text with its corrections. */
export function GrammarDetailScreen() {
  usePageTitle('Grammar Checker');
  const { id } = useLocalSearchParams<{ id: string }>();
  // The table is made sure of first, because this route may be opened before the list has ever
  // run.
  const asked = useLocalData(async () => {
    await ensureGrammarTable();
    // Wrapped in an object, so that a missing record, which is null, still arrives as an answer
    // with a value.
    return { record: await getGrammarRecord(Number(id)) };
  }, id);
  return (
    <BelowStatusBar>
      <Answered asked={asked}>
        {({ record }) => (
          <Page gap="lg" reload={<GlobalRefreshControl />}>
            <Section title="Original">
              <Words>{textOf({ original: record?.original ?? null })}</Words>
            </Section>
            <Section title="Corrections">
              <CorrectionsTable corrections={correctionsIn(record?.corrections)} />
            </Section>
          </Page>
        )}
      </Answered>
    </BelowStatusBar>
  );
}

/**
 * The position can serve as key, since the rows are neither moved nor edited here.
 */
const CorrectionsTable = ({ corrections = [] }: { corrections?: readonly GrammarCorrection[] }) =>
  corrections.length ? (
    <Card>
      <Pair bold left="Original" right="Corrected" />
      {corrections.map(({ original, corrected }, at) => (
        <Pair key={at} left={original} right={corrected} />
      ))}
    </Card>
  ) : (
    <Words quiet>No corrections available.</Words>
  );

/**
 * Used for the heading and for each correction, so that both columns have the same width in all
 * rows.
 */
const Pair = ({ left, right, bold }: { left: string; right: string; bold?: boolean }) => (
  <Line top gap="md">
    {[left, right].map((text, at) => (
      <Words key={at ? 'right' : 'left'} bold={bold} style={{ flex: 1 }}>
        {text}
      </Words>
    ))}
  </Line>
);
