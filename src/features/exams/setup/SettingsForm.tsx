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
  const [changes, setChanges] = useState<Partial<typeof FIRST>>({});
  const [send, sending] = useSend(SAVE_OR_UPDATE_EXAM_SETTINGS, outcome('Settings saved', 'Save failed'));

  // Some servers refuse to show settings that don't exist yet.
  const refused = stored.failed ? refusal(stored.error) : undefined;
  const none = refused === undefined ? undefined : refused || 'No settings yet.';
  const known = !examId || stored.data || none;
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

  if (!known && stored.failed) return <FailureCard text={explain(stored.error)} onRetry={stored.refetch} />;
  return (
    <Section title="Exam Settings">
      <Card>
        {known ? (
          <>
            {none ? <Words quiet>{none}</Words> : null}
            <ChipRow
              label="Evaluation type"
              labelled={false}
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
