/*
 * Lets a principal pick one class, its sections and some subjects, and sends them as an assignment
 * of the given worksheet. The choice lives in the form, and the class in it decides which sections
 * and subjects are offered. On submit the form becomes the `input` of the mutation, and the
 * functions given to `useSendOnce` work from that `input` to describe the assignment and to look
 * it up on the server.
 */
import Send from 'lucide-react-native/icons/send';
import { ASSIGN_WORKSHEET_TO_CLASSES, LIST_WORKSHEETS } from '@/api/principal';
import { useSections } from '@/common/classes/rooms';
import { useForm } from '@/core/form';
import { useSendOnce } from '@/data/sendOnce';
import { isAlike } from '@/data/server';
import { Button } from '@/ui/Button';
import { ChipRow } from '@/ui/ChipRow';
import { tell } from '@/ui/dialogs';
import { Select } from '@/ui/Select';
import { Sheet, SheetPage } from '@/ui/Sheet';
import { joinParts } from '@/ui/text';
import { RoleColors } from '@/ui/tokens';
import type { ClassSubjects } from './useClassSubjects';
import type { WorksheetRecord } from './WorksheetCard';

const color = RoleColors.Principal.primary;

type Target = { classId: string | null; sectionIds: readonly string[] | null; subjectIds: readonly string[] | null };
/**
 * Brings an assignment from the server and the input to be sent into the same form, so that `find`
 * can compare them without their other fields.
 */
const target = ({ classId, sectionIds, subjectIds }: Target) => [classId, sectionIds, subjectIds];

type AssignSheetProps = { worksheet: WorksheetRecord; school: ClassSubjects; onClose: () => void };

/** The form that assigns a worksheet to sections of one class, for some of its subjects. */
export function AssignSheet({ worksheet, school, onClose }: AssignSheetProps) {
  const { form, change, begin, deliver } = useForm(undefined, {
    classId: '',
    sectionIds: [] as readonly string[],
    subjectIds: [] as readonly string[],
  });
  const { classId, sectionIds, subjectIds } = form;
  const sections = useSections(classId);
  // The classes are taken out of the rest because the select puts an entry with an empty value
  // before them. The rest is passed on to it unchanged.
  const { items: classes, ...asked } = school.classes;
  const [send] = useSendOnce(
    ASSIGN_WORKSHEET_TO_CLASSES,
    { done: ['Assigned', 'Worksheet assigned successfully.'], refused: ['Could not assign', 'Please try again.'] },
    {
      to: ({ input }) => input.worksheetId,
      says({ input }) {
        // Turns the ids back into labels. They follow the order of the lists, not the order of the
        // presses, and an id that its list lacks is left out.
        const chosen = [
          ...sections.items.filter(({ value }) => input.sectionIds.includes(value)),
          ...school.subjectsIn(input.classId).items.filter(({ value }) => input.subjectIds.includes(value)),
        ];
        const places = [school.className(input.classId), ...chosen.map(({ label }) => label)];
        return joinParts([worksheet.title, joinParts(places, ', ')], '\n');
      },
      // Gives the id of each assignment the worksheet has, paired with whether its class, sections
      // and subjects match the input. The search by title can bring other worksheets too, so the
      // right one is picked by its id. If it is not among the 50 asked for, the result is
      // undefined.
      async find({ input }, server) {
        const { listWorksheets: found } = await server(LIST_WORKSHEETS, {
          input: { page: 1, limit: 50, search: worksheet.title ?? '' },
        });
        const now = found.items?.find((one) => one.worksheetId === input.worksheetId)?.assignments;
        return now?.map((one) => [one.assignmentId, isAlike(target(one), target(input))]);
      },
    },
  );

  // Choosing the same class again changes nothing, so its sections stay chosen. Another class
  // clears the sections, which belong to the old one, but keeps the subjects it also offers: with
  // 3 and 7 chosen and 7 and 9 on offer, 7 remains.
  function chooseClass(id: string) {
    if (id === classId) return;
    const { items } = school.subjectsIn(id);
    const fitting = subjectIds.filter((one) => items.some(({ value }) => value === one));
    change({ classId: id, sectionIds: [], subjectIds: fitting });
  }
  async function submitAssignment() {
    // The empty entry of the select sets `classId` to an empty string, so this check also stops a
    // class that was taken back.
    if (!classId || !sectionIds.length || !subjectIds.length) {
      tell('Select target', 'Please select a class, at least one section, and at least one subject.');
      return;
    }
    // The form holds readonly lists, so the spreads put copies of them into the input.
    const input = {
      worksheetId: worksheet.worksheetId ?? '',
      classId,
      sectionIds: [...sectionIds],
      subjectIds: [...subjectIds],
    };
    await deliver(send({ input }, { begin }), onClose);
  }

  return (
    <Sheet open onClose={onClose} closeOnBackdrop={false} title="Assign worksheet" subtitle={worksheet.title ?? ''}>
      <SheetPage
        gap="lg"
        footer={<Button icon={Send} label="Assign worksheet" busyLabel="Assigning..." onPress={submitAssignment} />}
      >
        <Select
          look="filter"
          small={false}
          label="Class"
          placeholder="Select class"
          items={[{ label: 'Select class', value: '' }, ...classes]}
          value={classId}
          onSelect={chooseClass}
          color={color}
          {...asked}
        />
        <ChipRow
          labelled="capitals"
          label={classId ? `Sections in ${school.className(classId)}` : 'Sections'}
          value={sectionIds}
          onSelect={(sectionIds) => change({ sectionIds })}
          empty={classId ? 'No sections found.' : 'Select a class first.'}
          {...sections}
        />
        <ChipRow
          labelled="capitals"
          label="Subjects"
          value={subjectIds}
          onSelect={(subjectIds) => change({ subjectIds })}
          empty="No subjects found."
          {...school.subjectsIn(classId)}
        />
      </SheetPage>
    </Sheet>
  );
}
