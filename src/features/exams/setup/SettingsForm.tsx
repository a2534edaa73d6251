import { useState } from 'react';
import { Pressable } from 'react-native';
import { Button } from '@/ui/Button';
import { Card, Line } from '@/ui/Card';
import { ChipRow } from '@/ui/ChipRow';
import { explain, refusal, useAsk, useSend, Waiting } from '@/ui/data';
import { tell } from '@/ui/dialogs';
import { FailureCard } from '@/ui/ErrorScreen';
import { Section } from '@/ui/Section';
import { Words } from '@/ui/Words';
import { GET_EXAM_SETTINGS, SAVE_OR_UPDATE_EXAM_SETTINGS } from '../documents';
import { ADMIN, outcome } from './parts';

/** Of an examination that has none yet. */
const FIRST = {
  evaluationType: 'marks',
  gradingTemplate: '',
  visibleToStudents: false,
  visibleToTeachers: true,
  visibleToParents: false,
};
const TYPES = ['marks', 'grade'].map((value) => ({ value, label: value }));
const READERS = [
  ['visibleToStudents', 'Visible to Students'],
  ['visibleToTeachers', 'Visible to Teachers'],
  ['visibleToParents', 'Visible to Parents'],
] as const;

/** How an examination is judged and who sees it: what is stored, and over it what has been changed here. */
export function SettingsForm({ examId, inFront }: { examId: string; inFront: boolean }) {
  // All of it goes back with a save, so it must not come from an older copy.
  const stored = useAsk({
    query: GET_EXAM_SETTINGS,
    variables: { examId },
    skip: !examId || !inFront,
    fetchPolicy: 'no-cache',
    whole: true,
  });
  const [isNew, setNew] = useState(false);
  const [changes, setChanges] = useState<Partial<typeof FIRST>>({});
  const [send, sending] = useSend(SAVE_OR_UPDATE_EXAM_SETTINGS, outcome('Settings saved', 'Save failed'));

  const known = !examId || isNew || stored.data;
  const settings = stored.data?.getExamSettings?.settings;
  const now = <Name extends keyof typeof FIRST>(name: Name) => changes[name] ?? settings?.[name] ?? FIRST[name];

  async function handleSaveSettings() {
    if (!examId) return tell('Select exam', 'Choose an exam before saving settings.');
    const input = {
      examId,
      evaluationType: now('evaluationType'),
      gradingTemplate: now('gradingTemplate'),
      visibleToStudents: now('visibleToStudents'),
      visibleToTeachers: now('visibleToTeachers'),
      visibleToParents: now('visibleToParents'),
    };
    if (!(await send({ input }))) return;
    // They stand until the server shows them itself.
    stored.refetch().then(
      ({ error }) => error || setChanges((later) => (later === changes ? {} : later)),
      () => {},
    );
  }

  if (!known && stored.failed)
    return (
      <FailureCard title="No settings to show" text={explain(stored.error)} onRetry={stored.refetch}>
        {refusal(stored.error) === undefined ? null : (
          // The server may refuse since there are none yet, or for a moment: only a person can tell.
          <Button look="plain" label="Begin Anew" color={ADMIN} onPress={() => setNew(true)} />
        )}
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
              value={now('evaluationType')}
              onSelect={(evaluationType) => setChanges({ ...changes, evaluationType })}
              color={ADMIN}
            />
            {READERS.map(([name, label]) => (
              <Pressable
                key={name}
                role="switch"
                aria-label={label}
                aria-checked={now(name)}
                onPress={() => setChanges({ ...changes, [name]: !now(name) })}
                style={{ minHeight: 44, justifyContent: 'center' }}
              >
                <Line apart>
                  <Words>{label}</Words>
                  <Words bold color={ADMIN}>
                    {now(name) ? 'On' : 'Off'}
                  </Words>
                </Line>
              </Pressable>
            ))}
          </>
        ) : (
          <Waiting color={ADMIN} />
        )}
        <Button
          label="Save Settings"
          busyLabel="Saving..."
          busy={sending}
          disabled={!known}
          color={ADMIN}
          onPress={handleSaveSettings}
        />
      </Card>
    </Section>
  );
}
