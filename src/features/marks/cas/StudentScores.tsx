/*
 * Draws the card on which a teacher scores one student, keeping no state of its own. Levels,
 * dates, absence and remarks are read from the register and written back under ids that cellId
 * builds from a field and the student's id. A tap on a level goes through updateScore, which
 * decides the level and its date together. The absence switch empties both rows first, and the
 * mark it then sets disables their buttons.
 */
import { View } from 'react-native';
import { fullName } from '@/common/words';
import { schoolNow } from '@/core/schoolTime';
import { type Register, useMark } from '@/data/register';
import { Card, Column, Line } from '@/ui/Card';
import { Field } from '@/ui/Field';
import { Press } from '@/ui/Press';
import { Colors, Radius, Spacing, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { AbsentCell } from '../cells';
import { cellId, type Student, SWITCHED_ON } from '../students';
import { LEVELS, updateScore } from './scores';

type StudentScoresProps = { register: Register<string>; student: Student };

/** The card of one student, with the two levels, the absence and the remarks. */
export function StudentScores({ register, student }: StudentScoresProps) {
  const { studentId, rollNumber } = student;
  /** Removes the levels, since an absent student has none. */
  function clear() {
    // The dates must go with the levels, because updateScore would reuse a date that is left over.
    // The levels must go because evaluationOf works out the able flags from them even for an
    // absent student. Switching absence off again doesn't bring them back.
    for (const field of ['regular', 'regularDate', 'additional', 'additionalDate'])
      register.mark(cellId(field, studentId), '');
  }
  // Remarks stay when the student is marked as absent, since clear leaves this field out.
  const remarks = cellId('remarks', studentId);
  return (
    <Card framed style={{ padding: Spacing.md }}>
      <Line>
        <Column>
          <Words strong>{`${rollNumber ?? ''} - ${fullName(student)}`}</Words>
        </Column>
        <Words size="sm" quiet>
          Absent
        </Words>
        <AbsentCell register={register} student={student} editable color={Tones.red.icon} onSet={clear} />
      </Line>
      <LevelRow register={register} student={student} field="regular" label="Regular Study" />
      <LevelRow register={register} student={student} field="additional" label="Remedial Support" />
      <Field
        label={`${fullName(student)}, Remarks`}
        labelled={false}
        placeholder="Remarks (optional)"
        multiline
        value={useMark(register, remarks)}
        onChangeText={(text) => register.mark(remarks, text)}
      />
    </Card>
  );
}

/**
 * Only these two fields fit, as LevelRow adds "Date" to the name to find the matching date.
 */
type LevelRowProps = StudentScoresProps & { field: 'regular' | 'additional'; label: string };

function LevelRow({ register, student, field, label }: LevelRowProps) {
  const [levelId, dateId] = [cellId(field, student.studentId), cellId(`${field}Date`, student.studentId)];
  const held = useMark(register, levelId);
  const isAbsent = useMark(register, cellId('absent', student.studentId)) === SWITCHED_ON;
  // With nothing held, a tap on 3 stores "3" and the present time. A tap on 4 then stores "4" with
  // that first date, and a second tap on 4 empties both.
  function tap(tapped: string) {
    const { level, date } = updateScore(register.markOf(levelId), register.markOf(dateId), tapped, schoolNow());
    register.mark(levelId, level);
    register.mark(dateId, date);
  }
  return (
    <Line wrap>
      <View style={{ flexGrow: 1, flexBasis: 80 }}>
        <Words size="sm" quiet>
          {label}
        </Words>
      </View>
      <View role="radiogroup" aria-label={label} style={{ flexDirection: 'row', gap: Spacing.xs }}>
        {LEVELS.map(({ level, color }) => {
          // Both sides are texts, so a level held as a number would never match. An empty mark
          // leaves all four buttons unchecked.
          const isHeld = level === held;
          return (
            <Press
              key={level}
              role="radio"
              aria-label={`${fullName(student)}, ${label} ${level}`}
              aria-checked={isHeld}
              aria-disabled={isAbsent}
              disabled={isAbsent}
              onPress={() => tap(level)}
              style={{
                width: 44,
                height: 44,
                alignItems: 'center',
                justifyContent: 'center',
                borderWidth: 1,
                borderColor: isHeld ? color : Colors.border,
                borderRadius: Radius.sm,
                backgroundColor: isHeld ? color : Colors.surface,
                opacity: isAbsent ? 0.4 : 1,
              }}
            >
              <Words strong color={isHeld ? Colors.textOnPrimary : undefined}>
                {level}
              </Words>
            </Press>
          );
        })}
      </View>
    </Line>
  );
}
