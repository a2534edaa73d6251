/*
 * Draws one observation with its student, kind, text and recorder, and a switch for its
 * visibility. The card keeps no state: the switch and the eye icon follow parentVisible of the
 * observation, and a press is just reported through onRelease. The caller has to pass a changed
 * observation for the card to look different.
 */
import Eye from 'lucide-react-native/icons/eye';
import EyeOff from 'lucide-react-native/icons/eye-off';
import { Card, Column, Line } from '@/ui/Card';
import { Fact } from '@/ui/Fact';
import { Pill } from '@/ui/Pill';
import { PressSwitch } from '@/ui/Press';
import { capitalised, firstText, joinParts } from '@/ui/text';
import { Colors, Deep } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { observationColors } from './kinds';
import { type Observation, ObservationText } from './ObservationText';

const GREEN = Deep.green;

/**
 * onRelease gets the wanted state, not the current one: true releases the observation, false
 * withdraws it.
 */
type ReviewCardProps = { observation: Observation; disabled: boolean; onRelease: (visible: boolean) => void };

/** An observation, with a switch that shows it to the parents. */
export function ReviewCard({ observation, disabled, onRelease }: ReviewCardProps) {
  // These parts can be missing, so the lines below have fallbacks: a student with section A but no
  // class name reads "- A", and a recorder without a name is shown by role. A parentVisible of
  // null counts as hidden.
  const { student, category, recorder, recordedByRole } = observation;
  const visible = observation.parentVisible === true;
  const Picture = visible ? Eye : EyeOff;
  const name = firstText(student?.fullName, 'Student');
  const place = joinParts([student?.className || '-', student?.sectionName], ' ');
  return (
    <Card>
      <Line apart top>
        <Column>
          <Words size="md" bold>
            {name}
          </Words>
          <Words size="sm" quiet>
            {joinParts([place, student?.rollNumber && `Roll ${student.rollNumber}`], ' · ')}
          </Words>
        </Column>
        <Pill small text={capitalised(category?.type ?? 'other')} colors={observationColors(category?.type)} />
      </Line>
      <ObservationText observation={observation} />
      <Line apart>
        <Fact label="Recorded by" value={firstText(recorder?.name, recordedByRole) || null} />
        <Picture size={20} color={visible ? GREEN : Colors.textSecondary} />
        <PressSwitch
          accessibilityLabel={`Visible to the parents of ${name}: ${observation.note ?? ''}`}
          value={visible}
          disabled={disabled}
          onValueChange={onRelease}
          trackColor={{ false: Deep.grey, true: '#6EE7B7' }}
          thumbColor={visible ? GREEN : Colors.surface}
        />
      </Line>
    </Card>
  );
}
