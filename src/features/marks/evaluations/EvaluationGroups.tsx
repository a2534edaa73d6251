/*
 * Draws a list of evaluations as one card per class, which unfolds into subjects and then into
 * buttons for the single evaluations. Which class is open and which evaluation is chosen is held
 * by the parent; presses are only reported to it. The same list of evaluations is narrowed at each
 * level, and the progress is counted anew from what is left, so the numbers of a class cover all
 * its subjects.
 */
import ChevronDown from 'lucide-react-native/icons/chevron-down';
import ChevronUp from 'lucide-react-native/icons/chevron-up';
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { chosenButton } from '@/platform/heard';
import { Card, Column, Line } from '@/ui/Card';
import { Press } from '@/ui/Press';
import { joinParts } from '@/ui/text';
import { Colors, Radius, RoleColors, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { TEACHER_GREEN } from '../colors';
import type { Evaluation } from './evaluations';
import { grouped, progressOf } from './progress';

type EvaluationGroupsProps = {
  evaluations: readonly Evaluation[];
  /** The id of the unfolded class; empty if all are folded. */
  openClass: string;
  /**
   * Gets the id of the pressed class, or an empty text when the open class is pressed again and
   * should fold.
   */
  onOpenClass: (classId: string) => void;
  /** The id of the evaluation whose marks are shown. */
  chosen: string;
  onChoose: (evaluationId: string) => void;
};

/** The evaluations by class and subject, one class unfolded at a time. */
export const EvaluationGroups = ({ evaluations, openClass, onOpenClass, chosen, onChoose }: EvaluationGroupsProps) =>
  grouped(evaluations, 'class').map((room) => {
    const isOpen = room.id === openClass;
    // `Progress` counts the same evaluations again for what is seen; this one is for the spoken
    // label, so both give the same percentage.
    const { percent } = progressOf(room.evaluations);
    // The capital letter is needed: JSX would take a lower-case name for a built-in element and
    // not for this variable.
    const Chevron = isOpen ? ChevronUp : ChevronDown;
    return (
      <Card key={room.id} framed style={{ padding: Spacing.md }}>
        <Press
          role="button"
          aria-label={`${room.name}, ${percent}% marks submitted`}
          aria-expanded={isOpen}
          onPress={() => onOpenClass(isOpen ? '' : room.id)}
        >
          <Progress title={room.name} evaluations={room.evaluations}>
            <Chevron size={20} color={Colors.textSecondary} />
          </Progress>
        </Press>
        {isOpen
          ? grouped(room.evaluations, 'subject').map((subject) => (
              <View key={subject.id} style={{ gap: Spacing.sm }}>
                <Progress title={subject.name} evaluations={subject.evaluations} />
                {subject.evaluations.map((one) => (
                  <EvaluationButton
                    key={one.evaluationId}
                    evaluation={one}
                    chosen={one.evaluationId === chosen}
                    onPress={() => onChoose(one.evaluationId ?? '')}
                  />
                ))}
              </View>
            ))
          : null}
      </Card>
    );
  });

/**
 * `children` go to the right of the percentage. A class puts its arrow there, and a subject leaves
 * it empty.
 */
type ProgressProps = { title: string; evaluations: readonly Evaluation[]; children?: ReactNode };

function Progress({ title, evaluations, children }: ProgressProps) {
  // The share is taken over all scores together, not as an average of the evaluations. One with 10
  // of 10 and one with 0 of 30 give 10/40, so 25%.
  const { submitted, total, percent } = progressOf(evaluations);
  return (
    <View style={{ gap: Spacing.xs }}>
      <Line>
        <Column>
          <Words strong>{title}</Words>
          <Words size="sm" quiet>{`${submitted}/${total} marks submitted`}</Words>
        </Column>
        <Words strong color={TEACHER_GREEN}>{`${percent}%`}</Words>
        {children}
      </Line>
      <ProgressBar percent={percent} />
    </View>
  );
}

/**
 * `percent` becomes the width as it is, so it has to be between 0 and 100. `percentOf` keeps to
 * that as long as the part is not larger than the whole.
 */
export const ProgressBar = ({ percent }: { percent: number }) => (
  <View style={{ height: 6, borderRadius: 3, backgroundColor: Colors.border }}>
    <View style={{ width: `${percent}%`, height: 6, borderRadius: 3, backgroundColor: TEACHER_GREEN }} />
  </View>
);

type EvaluationButtonProps = { evaluation: Evaluation; chosen: boolean; onPress: () => void };

function EvaluationButton({ evaluation, chosen, onPress }: EvaluationButtonProps) {
  // Wrapped in a list, since `progressOf` adds up several evaluations.
  const { submitted, total, percent } = progressOf([evaluation]);
  // For section B with 3 of 4 marks this reads "B · 75% complete · 3/4".
  const state = joinParts([evaluation.sectionName, `${percent}% complete`, `${submitted}/${total}`], ' · ');
  return (
    <Card
      framed
      onPress={onPress}
      aria-label={`Evaluate ${evaluation.title ?? ''}`}
      {...chosenButton(chosen)}
      style={{
        gap: 0,
        padding: Spacing.md,
        borderRadius: Radius.md,
        ...(chosen && { borderColor: TEACHER_GREEN, backgroundColor: RoleColors.Teacher.light }),
      }}
    >
      <Words strong>{evaluation.title}</Words>
      <Words size="sm" quiet>
        {state}
      </Words>
    </Card>
  );
}
