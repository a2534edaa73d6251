import { CombinedGraphQLErrors } from '@apollo/client/errors';
import { useState } from 'react';
import type { ResultOf } from '@/api/graphql';
import { explain, type Received, refusal, useAsk, Waiting } from '@/data/ask';
import { useBegin } from '@/data/begin';
import { useEdit } from '@/data/edit';
import { CHANGED } from '@/data/send';
import { Button } from '@/ui/Button';
import { Card, Line } from '@/ui/Card';
import { ChipRow } from '@/ui/ChipRow';
import { tell } from '@/ui/dialogs';
import { FailureCard } from '@/ui/ErrorScreen';
import { Press } from '@/ui/Press';
import { Section } from '@/ui/Section';
import { Words } from '@/ui/Words';
import { GET_EXAM_SETTINGS, SAVE_OR_UPDATE_EXAM_SETTINGS } from '../documents';
import { ADMIN, outcome } from './parts';

/** The settings of an examination for which the school has stored none yet. */
const FIRST = {
  evaluationType: 'marks',
  gradingTemplate: '',
  visibleToStudents: false,
  visibleToTeachers: true,
  visibleToParents: false,
};
type Settings = typeof FIRST;

/** The settings that the school has stored. Missing ones are as in a new examination. */
function settingsIn(data: Received<ResultOf<typeof GET_EXAM_SETTINGS>> | undefined): Settings {
  const stored = data?.getExamSettings.settings;
  return {
    evaluationType: stored?.evaluationType ?? FIRST.evaluationType,
    gradingTemplate: stored?.gradingTemplate ?? FIRST.gradingTemplate,
    visibleToStudents: stored?.visibleToStudents ?? FIRST.visibleToStudents,
    visibleToTeachers: stored?.visibleToTeachers ?? FIRST.visibleToTeachers,
    visibleToParents: stored?.visibleToParents ?? FIRST.visibleToParents,
  };
}
const TYPES = ['marks', 'grade'].map((value) => ({ value, label: value }));
const READERS = [
  ['visibleToStudents', 'Visible to Students'],
  ['visibleToTeachers', 'Visible to Teachers'],
  ['visibleToParents', 'Visible to Parents'],
] as const;

/** How an examination is evaluated and who can see it: the stored settings, with unsaved changes over them. */
export function SettingsForm({ examId, inFront }: { examId: string; inFront: boolean }) {
  // The settings never come from the cache, which may hold older ones.
  const stored = useAsk({
    query: GET_EXAM_SETTINGS,
    variables: { examId },
    skip: !examId || !inFront,
    fetchPolicy: 'no-cache',
    whole: true,
  });
  // For an examination without settings the school answers that there are none. After any other failure nobody knows them.
  const [isNew, setNew] = useState(false);
  if (!isNew && refusal(stored.error) !== undefined) setNew(true);
  const [changes, setChanges] = useState<Partial<Settings>>({});
  const begin = useBegin();
  const [save, saving] = useEdit(
    SAVE_OR_UPDATE_EXAM_SETTINGS,
    (settings: Settings) => ({ input: { examId, ...settings } }),
    outcome('Settings saved', 'Save failed'),
    {
      read: (_, server) =>
        server(GET_EXAM_SETTINGS, { examId }).then(settingsIn, (error): Partial<Settings> => {
          if (!stored.data && CombinedGraphQLErrors.is(error)) return {};
          throw error;
        }),
      asSent: (settings: Partial<Settings>) => settings as Settings,
      // Somebody else has saved the first settings since this form was opened.
      fault: (settings) => (!stored.data && settings.evaluationType ? CHANGED : undefined),
    },
  );

  const known = !examId || isNew || stored.data;
  const settings = settingsIn(stored.data);
  const now = { ...settings, ...changes };

  async function handleSaveSettings() {
    if (!examId) return tell('Select exam', 'Choose an exam before saving settings.');
    // `save` sends what differs from its first argument. If the school has no settings yet, that is everything on the screen.
    const isSaved = await save(stored.data ? settings : {}, now, { begin });
    if (!isSaved) {
      // Somebody else may have saved the first settings: load and show them.
      if (isNew) stored.refetch().catch(() => {});
      return;
    }
    // The person's changes stay on the screen until the stored settings have been loaded again.
    stored.refetch().then(
      ({ error }) => {
        if (!error) setChanges((later) => (later === changes ? {} : later));
      },
      () => {},
    );
  }

  if (!known && stored.failed)
    return (
      <FailureCard title="No settings to show" text={explain(stored.error)} onRetry={stored.refetch}>
        {/* A school may also answer with an error because there are no settings yet. Only the person can know that. */}
        {CombinedGraphQLErrors.is(stored.error) ? (
          <Button look="plain" label="Enter First Settings" onPress={() => setNew(true)} />
        ) : null}
      </FailureCard>
    );
  return (
    <Section title="Exam Settings">
      <Card>
        {known ? (
          <>
            <ChipRow
              label="Evaluation type"
              items={TYPES}
              value={now.evaluationType}
              onSelect={(evaluationType) => setChanges({ ...changes, evaluationType })}
            />
            {READERS.map(([name, label]) => (
              <Press
                key={name}
                role="switch"
                aria-label={label}
                aria-checked={now[name]}
                onPress={() => setChanges({ ...changes, [name]: !now[name] })}
                style={{ minHeight: 44, justifyContent: 'center' }}
              >
                <Line apart>
                  <Words>{label}</Words>
                  <Words bold color={ADMIN}>
                    {now[name] ? 'On' : 'Off'}
                  </Words>
                </Line>
              </Press>
            ))}
          </>
        ) : (
          <Waiting />
        )}
        <Button
          label="Save Settings"
          busyLabel="Saving..."
          busy={saving}
          disabled={!known}
          onPress={handleSaveSettings}
        />
      </Card>
    </Section>
  );
}
