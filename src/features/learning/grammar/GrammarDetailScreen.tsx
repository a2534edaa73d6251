import { useLocalSearchParams } from 'expo-router';
import { ScrollView } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useGlobalRefreshControl } from '@/common/GlobalRefreshControl';
import { usePageTitle } from '@/platform/usePageTitle';
import { Card, Line } from '@/ui/Card';
import { Answered } from '@/ui/data';
import { Section } from '@/ui/Section';
import { Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { useOwn } from '../useOwn';
import { correctionsIn, ensureGrammarTable, type GrammarCorrection, getGrammarRecord, textOf } from './records';

/** One checked text with what was wrong in it. */
export function GrammarDetailScreen() {
  usePageTitle('Grammar Checker');
  const { id } = useLocalSearchParams<{ id: string }>();
  const { top, bottom } = useSafeAreaInsets();
  const refreshControl = useGlobalRefreshControl();
  const asked = useOwn(async () => {
    await ensureGrammarTable();
    return { record: await getGrammarRecord(Number(id)) };
  }, id);
  return (
    <Answered asked={asked}>
      {({ record }) => (
        <ScrollView
          refreshControl={refreshControl}
          contentContainerStyle={{
            gap: Spacing.lg,
            padding: Spacing.base,
            paddingTop: top + Spacing.base,
            paddingBottom: bottom + Spacing.base,
          }}
        >
          <Section title="Original">
            <Words>{textOf({ original: record?.original ?? null })}</Words>
          </Section>
          <Section title="Corrections">
            <CorrectionsTable corrections={correctionsIn(record?.corrections)} />
          </Section>
        </ScrollView>
      )}
    </Answered>
  );
}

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

const Pair = ({ left, right, bold }: { left: string; right: string; bold?: boolean }) => (
  <Line top gap="md">
    {[left, right].map((text, at) => (
      <Words key={at ? 'right' : 'left'} bold={bold} style={{ flex: 1 }}>
        {text}
      </Words>
    ))}
  </Line>
);
