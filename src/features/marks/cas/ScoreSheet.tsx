/*
 * Scores the students of a section on one elaboration and saves the scores together with the
 * learning materials. Four pieces of data meet here: the roster from the caller, the stored
 * scores, the stored materials, and what was typed, which is held in one register for the scores
 * and one for the materials. Nothing can be saved until all the queries have been answered. A save
 * checks the input, reads the materials again to catch a colleague's change, and then sends one
 * mutation for everything. The sheet closes by itself if nothing is left unsaved.
 */
import Hash from 'lucide-react-native/icons/hash';
import Users from 'lucide-react-native/icons/users';
import { View } from 'react-native';
import type { ResultOf } from '@/api/graphql';
import type { Order } from '@/common/people/students';
import { useAuth } from '@/core/auth';
import { type Asked, explain, failureOf, type Received, refusal, useAsk } from '@/data/ask';
import { DraftLine } from '@/data/DraftLine';
import { type Register, useMark, useRegister } from '@/data/register';
import { useSend } from '@/data/send';
import { useRoster } from '@/data/useRoster';
import { Button, CancelButton } from '@/ui/Button';
import { ButtonRow } from '@/ui/ButtonRow';
import { Line } from '@/ui/Card';
import { confirm, tell } from '@/ui/dialogs';
import { FailureCard } from '@/ui/ErrorScreen';
import { Field } from '@/ui/Field';
import { List } from '@/ui/List';
import { Placeholder } from '@/ui/Placeholder';
import { Section } from '@/ui/Section';
import { Sheet } from '@/ui/Sheet';
import { Colors, RoleColors, Spacing } from '@/ui/tokens';
import { useIsHere } from '@/ui/useIsHere';
import { Words } from '@/ui/Words';
import { TEACHER_GREEN } from '../colors';
import {
  BULK_CREATE_OR_UPDATE_EVALUATIONS_MUTATION,
  GET_LEARNING_MATERIAL_QUERY,
  GET_STUDENT_EVALUATIONS_QUERY,
  type GET_STUDENT_LIST_FOR_CLASS_SECTION_WISE,
} from '../documents';
import { cellId, ordered, rosterFrom } from '../students';
import { StudentScores } from './StudentScores';
import { type CasEvaluations, type Entry, entryOf, evaluationOf, FIELDS, isEvaluated, LEVELS } from './scores';

export type Scored = {
  elaborationId: string;
  description: string;
  /** The names of the theme and the KLO that the elaboration belongs to. */
  path: string;
};
type ScoreSheetProps = Scored & {
  room: { classId: string; sectionId: string; academicYearId?: string };
  roster: Asked<Received<ResultOf<typeof GET_STUDENT_LIST_FOR_CLASS_SECTION_WISE>>>;
  order: Order;
  onOrder: (order: Order) => void;
  onClose: () => void;
};

type Materials = ResultOf<typeof GET_LEARNING_MATERIAL_QUERY>;
/**
 * The id of the only cell in the materials register. `read` fills it, the field edits it and
 * `save` takes it out again.
 */
const MATERIALS = 'materials';
/**
 * Has the shape of a real answer, so that the register's `read` and the checks during a save can
 * take it without a special case.
 */
const NONE: Materials = { getLearningMaterial: null };
const arrangements = [
  ['roll', 'Roll Number', Hash],
  ['name', 'Name', Users],
] as const;

/** A sheet to score every student of a class section on one elaboration. Closing it drops what was not saved. */
export function ScoreSheet({
  elaborationId,
  description,
  path,
  room: { classId, sectionId, academicYearId },
  roster,
  order,
  onOrder,
  onClose,
}: ScoreSheetProps) {
  // This order is used for the rows on the screen and for the rows in the request.
  const students = ordered(rosterFrom(roster.data?.GetStudentListForClassSectionWise.students), order);
  const material = useAsk({
    query: GET_LEARNING_MATERIAL_QUERY,
    variables: { input: { elaborationId } },
    fetchPolicy: 'no-cache',
    whole: true,
  });
  // Some schools refuse this query when there are no learning materials yet. Then the field is empty, and can be filled.
  const materials = material.data ?? (refusal(material.error) === undefined ? undefined : NONE);
  // True after an answer and after a refusal. It stays false while the query loads or when it
  // failed in another way, because then nobody knows whether materials exist.
  const hasMaterial = materials !== undefined;
  const year = academicYearId ? { academicYearId } : {};
  const scores = useRoster(GET_STUDENT_EVALUATIONS_QUERY, { input: { elaborationId, classId, sectionId, ...year } });
  const owner = useAuth().userDetails?.id;
  // The ids keep what is typed for one elaboration, section or year apart from the rest. `order`
  // is not among them, so a new arrangement doesn't move to another set of marks.
  const key = ['cas', academicYearId, classId, sectionId, elaborationId].join(' ');
  const texts = useRegister({
    owner,
    key: `materials ${key}`,
    data: materials,
    read: (data: Materials) => [[MATERIALS, data.getLearningMaterial?.learningMaterial?.materials ?? ''] as const],
    cycle: [],
    // Nothing else here trims the text: ' Stones ' goes out as 'Stones'. Text made of spaces
    // becomes empty, which `save` turns down.
    asSent: (text) => text.trim(),
  });
  // Scores alone are not enough to start with: `read` walks through the students, and without the
  // roster it would give no cells.
  const register = useRegister({
    owner,
    key,
    data: roster.data && hasMaterial ? scores.data : undefined,
    read(data: CasEvaluations) {
      // Looks the rows up by student. If a student had two rows, the later one would win. A
      // student without a row still gets a cell for every field, made from `entryOf(undefined)`.
      const stored = new Map(data.getStudentEvaluations.evaluations?.map((one) => [one.studentId, one]));
      return students.flatMap(({ studentId }) => {
        const entry = entryOf(stored.get(studentId));
        return FIELDS.map((field) => [cellId(field, studentId), entry[field]] as const);
      });
    },
    cycle: [],
    // A field may change with another one: the scores of an absent student are sent as missing.
    asSent(_, id, markOf) {
      // Takes apart what `cellId` has joined, so the field has to come first and neither part may
      // contain a space.
      const [field = '', studentId = ''] = id.split(' ');
      // Turns the student's whole entry into the form that is sent and back again, then picks the
      // one field. For an absent student with a score of 4, the score goes out as null, and the
      // cell counts as what `entryOf` makes of that null.
      return entryOf(evaluationOf(studentId, entryFrom(studentId, markOf)))[field as keyof Entry];
    },
  });
  const [send] = useSend(BULK_CREATE_OR_UPDATE_EVALUATIONS_MUTATION, {
    done: ['Success', 'Marks saved successfully', 'always'],
    refused: ['Error', 'Failed to save marks'],
  });
  const isHere = useIsHere();
  // The rows, the materials field and the save button all wait for this flag, so nobody can save
  // over data that hasn't arrived.
  const isRead = Boolean(scores.data) && hasMaterial && Boolean(roster.data);

  // Both registers count, since a changed text without a changed score would be lost just the
  // same.
  const unsaved = () => register.unsaved() + texts.unsaved();
  // The registers are reset before the sheet goes, so that the dropped marks don't come back when
  // it is opened again.
  function close() {
    register.reset();
    texts.reset();
    onClose();
  }
  // Asks just when there is something to lose. If the question is declined, the sheet and the
  // marks stay as they are.
  async function cancel() {
    const question = 'What you have entered here is not saved yet.';
    if (!unsaved() || (await confirm('Close without saving?', question, 'Close', { destructive: true }))) close();
  }
  /** Asks the school again for the learning materials. A refusal means that there are none yet. */
  async function latestMaterials() {
    // An error can be thrown or come inside the result. The `catch` gives both the same shape, so
    // that the next line handles them alike.
    const { data, error } = await material.refetch().catch((error) => ({ data: undefined, error }));
    // Errors other than a refusal go on to the caller. Taken for an empty answer, a lost
    // connection would look as if the materials had been removed.
    if (!data && refusal(error) === undefined) throw error;
    return data ?? NONE;
  }
  /**
   * Saves the scores together with the learning materials. `saveRegister` only looks whether somebody else has changed the scores. The
   * materials come from another query, so this function checks them itself.
   */
  async function save() {
    // This one object serves the whole save: its text is sent, and it is asked later whether
    // somebody was faster and whether the text has been stored.
    const typed = texts.saving();
    const learningMaterials = typed.marks.get(MATERIALS);
    if (!learningMaterials) return tell('Error', 'Please enter learning materials');
    // One evaluated student is enough. The others are still sent, as rows without scores.
    if (!students.some(({ studentId }) => isEvaluated(entryFrom(studentId, register.markOf))))
      return tell('Error', 'Please evaluate at least one student');
    // Begun after both checks, because their early returns would leave without calling `end`.
    const end = typed.begin();
    // `marks` belongs to the one register in the list. A falsy result of this function means that
    // nothing was stored, so the ways out below need no error.
    const isStored = await scores.saveRegister([register], async (_, arrived, [marks]) => {
      // Asked anew, since the materials on the screen may be as old as the sheet itself. An
      // `AbortError` gives no message, but `now` is undefined in that case too, and the save
      // stops.
      const now = await latestMaterials().catch((error) => {
        if (error.name !== 'AbortError') void tell('Not saved', explain(error));
      });
      if (!now) return false;
      // Example: the field was empty when 'Stones' was typed, and the school now answers 'Beads'.
      // Sending would replace the colleague's text, so the save ends here.
      if (typed.isOvertaken(now)) {
        const reason = 'Somebody else has changed the learning materials in the meantime. Please look again.';
        return void tell('Not saved', reason);
      }
      // Uses the marks handed over for this save and not the register, which may change while the
      // request is under way. A cell without a mark counts as empty.
      const evaluations = students.map(({ studentId }) =>
        evaluationOf(
          studentId,
          entryFrom(studentId, (id) => marks.get(id) ?? ''),
        ),
      );
      // Decides whether a save without an answer has arrived after all. One mutation stores both
      // parts, but they are read back through two queries, so both have to match. If the scores
      // aren't there, the materials are not asked for.
      async function isThere() {
        typed.unanswered();
        return (await arrived()) && typed.isStored(await latestMaterials());
      }
      return send({ input: { elaborationId, learningMaterials, ...year, evaluations } }, { arrived: isThere });
    });
    // `saveRegister` was given just the scores, so the materials are marked as saved here. This
    // has to come before `unsaved()` below, or they would still count and keep the sheet open.
    if (isStored) typed.saved();
    end();
    // Nothing is closed if more was typed during the save, nor if the person has left: another elaboration may be open by now.
    if (isStored && isHere.current && !unsaved()) close();
  }

  // The materials query is looked at for a failure just while there is nothing to show from it. A
  // refusal has become `NONE` by now and must not appear as an error.
  const failure = failureOf(roster, scores, ...(hasMaterial ? [] : [material]));
  return (
    <Sheet open title="Enter Marks" subtitle={path} onClose={cancel} fixed height={0.9} closeOnBackdrop={false}>
      <List
        register
        rows={isRead ? students : []}
        id={(student) => student.studentId}
        row={(student) => <StudentScores key={student.studentId} register={register} student={student} />}
        top={
          <View style={{ gap: Spacing.md, paddingBottom: Spacing.sm }}>
            <MaterialsField register={texts} editable={isRead} />
            <Section small title="Elaboration">
              <Words>{description}</Words>
            </Section>
            <Section small title="Student Arrangement">
              <ButtonRow
                buttons={arrangements.map(([value, label, icon]) => ({
                  label,
                  icon,
                  chosen: value === order,
                  colors:
                    value === order
                      ? [TEACHER_GREEN, TEACHER_GREEN, RoleColors.Teacher.light]
                      : [Colors.textSecondary, Colors.border, Colors.surface],
                  onPress: () => onOrder(value),
                }))}
              />
            </Section>
            {isRead && students.length ? (
              <Section small title="Student Evaluations">
                <Line wrap>
                  {LEVELS.map(({ level, label, color }) => (
                    <Line key={level} gap="xs">
                      <View style={{ width: 10, height: 10, borderRadius: 5, backgroundColor: color }} />
                      <Words size="sm">{`${level} ${label}`}</Words>
                    </Line>
                  ))}
                </Line>
                <DraftLine
                  register={register}
                  texts={texts}
                  taken={Boolean(scores.data?.getStudentEvaluations.evaluations?.length)}
                  none="No marks yet"
                />
              </Section>
            ) : null}
          </View>
        }
        empty={
          failure ? (
            <FailureCard {...failure} />
          ) : roster.loading || !scores.data || !hasMaterial ? (
            <Placeholder text="Loading students..." />
          ) : (
            <Placeholder icon={Users} text="No students found in this class and section." />
          )
        }
      />
      <Line style={{ padding: Spacing.base, paddingBottom: 0 }}>
        <CancelButton onPress={cancel} />
        <Button label="Save Marks" busy={scores.saving} disabled={!isRead} onPress={save} style={{ flex: 1 }} />
      </Line>
    </Sheet>
  );
}

/**
 * Gathers one student's cells into an entry. The caller chooses the source: the register for
 * checks on the current marks, or the marks of a running save for the request.
 */
const entryFrom = (studentId: string, markOf: (id: string) => string) =>
  Object.fromEntries(FIELDS.map((field) => [field, markOf(cellId(field, studentId))])) as Entry;

/**
 * Reads and writes the cell by the same id as `save`. Trimming is left to `asSent`, so spaces at
 * the end don't vanish while somebody is typing.
 */
const MaterialsField = ({ register, editable }: { register: Register<string>; editable: boolean }) => (
  <Field
    editable={editable}
    label="Learning Materials *"
    placeholder="Enter learning materials used for this evaluation"
    multiline
    numberOfLines={4}
    value={useMark(register, MATERIALS)}
    onChangeText={(text) => register.mark(MATERIALS, text)}
  />
);
