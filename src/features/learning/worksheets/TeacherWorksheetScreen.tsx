/*
 * Shows a teacher the worksheets for one class, section and subject, once all three are chosen. A
 * first query brings the classes taught, with their sections and subjects, and the three fields
 * get their choices from it. A second query waits for the three ids, and its answer fills the
 * list. Only the ids are kept as state; the records behind them are looked up again on each
 * render.
 */
import BookOpen from 'lucide-react-native/icons/book-open';
import Layers from 'lucide-react-native/icons/layers';
import Users from 'lucide-react-native/icons/users';
import { GET_ASSIGNED_WORKSHEETS, GET_TEACHER_CLASSROOM_QUERY } from '@/api/teacher';
import { deviceDate } from '@/calendar/written';
import { useAsk } from '@/data/ask';
import { choicesOf } from '@/data/choices';
import { GrowingList, unpaged } from '@/data/GrowingList';
import { Card, EmptyCard } from '@/ui/Card';
import { FilterAccordion } from '@/ui/FilterAccordion';
import { IconTitle } from '@/ui/IconTitle';
import { Tones } from '@/ui/tokens';
import { useCascade } from '@/ui/useCascade';
import { Words } from '@/ui/Words';
import { WorksheetCard } from './WorksheetCard';

/** The worksheets that the school has given to one section of the teacher, for one subject. */
export function TeacherWorksheetScreen() {
  // Each field narrows the next, so the order counts: the section stays disabled until there is a
  // class, and the subject until there is a section.
  const { values, field } = useCascade(['class', 'section', 'subject']);
  const taught = useAsk({ query: GET_TEACHER_CLASSROOM_QUERY, whole: true });
  // Each pair is the label first, then the id that becomes the field's value.
  const classes = choicesOf(taught, (data) =>
    data.getTeacherClassSubjects.data?.map((one) => [one.className, one.classId]),
  );
  // Undefined until a class is chosen and the classes have arrived, so the lookups below all have
  // to cope without a room.
  const room = taught.data?.getTeacherClassSubjects.data?.find((one) => one.classId === values.class);
  const section = room?.sections?.find((one) => one.sectionId === values.section);
  // A section's own subjects take precedence, and the class's subjects step in if it has none. The
  // length is asked because an empty array is truthy: a section with [] in a class with Maths and
  // Music offers both.
  const subjects = (section?.subjects?.length ? section.subjects : room?.subjects) ?? [];
  // Needed only for its name, which the cards show when a worksheet names no subject itself.
  const subject = subjects.find((one) => one.subjectId === values.subject);

  // An empty id counts as not chosen. This also decides which empty card appears: the one asking
  // for filters or the one saying that nothing was assigned.
  const isChosen = Boolean(values.class && values.section && values.subject);
  const worksheets = useAsk({
    query: GET_ASSIGNED_WORKSHEETS,
    variables: { classId: values.class, sectionId: values.section, subjectId: values.subject },
    skip: !isChosen,
    whole: true,
  });
  // Reloads the classes too, since the choices depend on them. The worksheets join in only when
  // all three ids are there, because the query's variables would otherwise hold empty ids. The
  // promise is fulfilled once every started request has been answered.
  const reload = () => Promise.all([taught.refetch(), ...(isChosen ? [worksheets.refetch()] : [])]);

  return (
    <GrowingList
      list={unpaged(worksheets, worksheets.data?.getAssignedWorksheets, reload)}
      id={({ worksheetId }) => worksheetId ?? ''}
      top={
        <>
          <Card>
            <IconTitle
              icon={BookOpen}
              tone="sky"
              heading
              title="Assigned Worksheets"
              text="Select class, section, and subject to view assigned worksheets."
            />
          </Card>
          <FilterAccordion
            title="Worksheet filters"
            accentColor={Tones.blue.icon}
            fields={[
              field('class', classes),
              field('section', {
                items: (room?.sections ?? []).map((one) => ({ label: one.sectionName, value: one.sectionId ?? '' })),
                isDisabled: !values.class,
              }),
              field('subject', {
                items: subjects.map((one) => ({ label: one.subjectName, value: one.subjectId ?? '' })),
                isDisabled: !values.section,
              }),
            ]}
          />
        </>
      }
      row={(worksheet) => {
        // The day comes from the first assignment only. Without one the card gets null and shows
        // no line for it.
        const day = deviceDate(worksheet.assignments?.[0]?.assignedAt);
        // No button is passed, so teachers can look at the worksheet and open its files, but not
        // assign it. Without a `libraryTone`, both labels are slate.
        return (
          <WorksheetCard
            worksheet={worksheet}
            subject={subject?.subjectName}
            assigned={day ? <Words size="sm" quiet>{`Assigned ${day}`}</Words> : null}
          />
        );
      }}
      waiting="Loading worksheets..."
      empty={
        isChosen ? (
          <EmptyCard
            icon={Users}
            title="No worksheets assigned"
            text="There are no worksheets for this class, section, and subject yet."
          />
        ) : (
          <EmptyCard
            icon={Layers}
            title="Choose filters"
            text="Worksheets will appear after class, section, and subject are selected."
          />
        )
      }
      failure={{ title: 'Could not load worksheets' }}
    />
  );
}
