import CheckCircle from 'lucide-react-native/icons/circle-check';
import Plus from 'lucide-react-native/icons/plus';
import { useReducer, useState } from 'react';
import { View } from 'react-native';
import { useTeachingChoices } from '@/common/exams/teachingChoices';
import { useCurrentAcademicYear } from '@/core/years';
import { useRoster } from '@/data/useRoster';
import { AboveKeyboard } from '@/ui/AboveKeyboard';
import { Button } from '@/ui/Button';
import { ButtonRow } from '@/ui/ButtonRow';
import { Line } from '@/ui/Card';
import { Colors, Spacing, Tones } from '@/ui/tokens';
import { useCascade } from '@/ui/useCascade';
import { TEACHER_GREEN } from '../colors';
import { RESULT_V2_EVALUATIONS } from '../documents';
import { components, type ResultV2ComponentKind } from '../written/components';
import { CreateEvaluation } from './CreateEvaluation';
import { EvaluateMarks } from './EvaluateMarks';

const TABS = [
  ['create', 'Create evaluation', Plus],
  ['evaluate', 'Evaluate', CheckCircle],
] as const;
const KINDS = ['attendance', 'project'] as const;

/** The year's evaluations of attendance and projects. One tab creates them, and the other one is for entering their marks. */
export function ResultV2EvaluationScreen() {
  const { academicYearId } = useCurrentAcademicYear();
  const [mode, setMode] = useState<'create' | 'evaluate'>('create');
  const [type, setType] = useState<ResultV2ComponentKind>('attendance');
  const [chosen, choose] = useState('');
  const room = useCascade(['class', 'section', 'subject']);
  const choices = useTeachingChoices('tree', room.values);
  // The filters of the "Evaluate" tab. They are kept here, so that they stay when the person looks at the other tab.
  const filters = useCascade(['class', 'subject']);
  const [openClass, setOpenClass] = useState('');
  const evaluations = useRoster(
    RESULT_V2_EVALUATIONS,
    academicYearId ? { input: { academicYearId, evaluationType: type } } : undefined,
  );
  // The key of the form for a new evaluation. It changes with the kind of evaluation, so that nothing of one form is left in the next.
  const [formNumber, openNewForm] = useReducer((count: number) => count + 1, 0);

  function show(nextMode: typeof mode, nextType = type) {
    setMode(nextMode);
    setType(nextType);
    choose('');
    room.reset();
    openNewForm();
  }
  const head = (
    <View style={{ gap: Spacing.sm }}>
      <Line wrap>
        {TABS.map(([tab, label, icon]) => (
          <Button
            key={tab}
            label={label}
            spoken={`${label} tab`}
            icon={icon}
            look={tab === mode ? 'filled' : 'outlined'}
            onPress={() => show(tab)}
            style={{ flexGrow: 1, paddingHorizontal: Spacing.sm }}
          />
        ))}
      </Line>
      <ButtonRow
        buttons={KINDS.map((kind) => ({
          label: components[kind].basic[0],
          icon: components[kind].icon,
          chosen: kind === type,
          colors:
            kind === type
              ? [Tones.emerald.ink, TEACHER_GREEN, Tones.emerald.bg]
              : [Colors.textSecondary, Colors.border, Colors.surface],
          onPress: () => show(mode, kind),
        }))}
      />
    </View>
  );
  return (
    <AboveKeyboard>
      {mode === 'create' ? (
        <CreateEvaluation
          key={formNumber}
          type={type}
          head={head}
          room={room}
          choices={choices}
          onCreated={() => show('evaluate')}
        />
      ) : (
        <EvaluateMarks
          head={head}
          evaluations={evaluations}
          choices={choices}
          filters={filters}
          openClass={openClass}
          onOpenClass={setOpenClass}
          chosen={chosen}
          onChoose={choose}
        />
      )}
    </AboveKeyboard>
  );
}
