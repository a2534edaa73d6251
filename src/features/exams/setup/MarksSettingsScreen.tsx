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

/** Two tabs: one sets the full marks of a subject, the other one the settings of an examination. */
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

/** The content of a tab. While the other tab is in front, this one is hidden and not removed, so that typed text stays. */
const Tab = ({ inFront, children }: { inFront: boolean; children: ReactNode }) => (
  <View style={{ display: inFront ? 'flex' : 'none', gap: Spacing.base }}>{children}</View>
);
