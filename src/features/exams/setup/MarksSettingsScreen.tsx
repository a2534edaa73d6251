import { useLocalSearchParams } from 'expo-router';
import { type ReactNode, useState } from 'react';
import { View } from 'react-native';
import { ChipRow } from '@/ui/ChipRow';
import { Spacing } from '@/ui/tokens';
import { PickerCard, SetupPage, useExamChoice } from './parts';
import { SettingsForm } from './SettingsForm';
import { SubjectMarksForm } from './SubjectMarksForm';

const TABS = [
  { value: 'marks', label: 'Marks' },
  { value: 'settings', label: 'Settings' },
] as const;

/** Full marks of a subject, and what an examination counts and who sees it. */
export function MarksSettingsScreen() {
  const first = useLocalSearchParams<{ tab?: string }>().tab;
  const [tab, setTab] = useState(first === 'settings' ? 'settings' : 'marks');
  const { exams, examId, setExam } = useExamChoice();
  return (
    <SetupPage title="Marks & Settings">
      <ChipRow label="View" items={TABS} value={tab} onSelect={setTab} />
      <PickerCard label="Exam" {...exams} value={examId} onSelect={setExam} />
      <Tab inFront={tab === 'marks'}>
        <SubjectMarksForm examId={examId} />
      </Tab>
      <Tab inFront={tab === 'settings'}>
        <SettingsForm key={examId} examId={examId} inFront={tab === 'settings'} />
      </Tab>
    </SetupPage>
  );
}

/** What was typed in it stays while the other one is in front. */
const Tab = ({ inFront, children }: { inFront: boolean; children: ReactNode }) => (
  <View style={{ display: inFront ? 'flex' : 'none', gap: Spacing.base }}>{children}</View>
);
