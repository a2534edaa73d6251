/*
 * Edits a draft of one piece of work and sends it as new work or as a correction. `WorkForm` holds
 * the draft and both ways to send it; `Fields` draws it, checks it on submit and hands it back
 * through `onSave`. The draft keeps its values as text, which is turned into the server's shape
 * just before sending. The class, sections and subject are worked out at each draw from what was
 * chosen and the classes at hand, and that result is what gets saved.
 */
import { nepaliDate } from '@/calendar/written';
import { useToday } from '@/core/clock';
import { useForm } from '@/core/form';
import { withoutKeys } from '@/core/formFiles';
import { amount, typedMark } from '@/core/money';
import { useEdit } from '@/data/edit';
import { firstPage, useSendOnce } from '@/data/sendOnce';
import { isAlike } from '@/data/server';
import { Button } from '@/ui/Button';
import { Line } from '@/ui/Card';
import { tell } from '@/ui/dialogs';
import { Field } from '@/ui/Field';
import { Sheet, SheetPage } from '@/ui/Sheet';
import { capitalised, joinParts } from '@/ui/text';
import { Spacing, Tones } from '@/ui/tokens';
import { narrow } from '@/ui/useCascade';
import { Words } from '@/ui/Words';
import { VACATION_TYPES } from '../work';
import { type FormFile, keptFile } from '../workFiles';
import { Choice, ClassFields, chosenClass, chosenIn } from './ClassFields';
import type { Draft } from './Days';
import { FormFiles } from './FormFiles';
import { loadWork, MOST, type Sent, type SetWork, type WorkKind } from './kinds';
import { type Chosen, type ClassChoices, idsIn, LEVELS, type Level } from './useClassChoices';

type WorkFormProps = {
  kind: WorkKind;
  classes: ClassChoices;
  /** The work to correct; undefined to add new work. */
  work: SetWork | undefined;
  onClose: () => void;
};

/** The fields by which new work is recognised in the server's list: all except files and dates. */
const identityOf = ({ classId, subjectId, sectionIds, title, description, points }: SetWork) => [
  classId,
  subjectId,
  sectionIds,
  title,
  description,
  amount(points),
];

/** The form that adds or corrects a homework or an assignment. */
export function WorkForm({ kind, classes, work, onClose }: WorkFormProps) {
  const noun = capitalised(kind.noun);
  // The key holds the kind and the id, so a correction doesn't share its key with the form for new
  // work, whose id part is empty.
  const held = useForm(`${kind.kind} work ${(work && kind.id(work)) ?? ''}`, beginOf(kind, work));
  const { begin, isOut } = held;
  const today = useToday();
  // For new work, a date that is still empty counts as today. It is filled in at each draw and not
  // stored, so an untouched date follows `today`. Work being corrected keeps its own dates.
  const days = work ? [] : kind.dated.map((name) => [name, held.form[name] || today]);
  // Use this form from here on, not `held.form`, which may still have empty dates.
  const form: Form = { ...held.form, ...Object.fromEntries(days) };
  const [create] = useSendOnce(
    kind.create,
    { done: ['Success', kind.words.added, 'always'], refused: ['Error', kind.words.notAdded] },
    {
      // Describes in words the work that was sent. The ids come from the sent input, but the
      // vacation type, days, points and file names come from the form.
      says({ input }) {
        const sent = input as Sent;
        // The text names the class, since teachers often set the same work for several classes.
        const room = LEVELS.map((level) => classes.name(level, idsIn(sent[level])));
        const type = TYPES.find(({ value }) => value === form.vacationType)?.label;
        const details = [type, daysOf(form), form.points && `${form.points} points`];
        const files = form.files.map(({ shown }) => shown);
        return joinParts(
          [sent.title, joinParts(room, ', '), joinParts(details, ', '), sent.description, ...files],
          '\n',
        );
      },
      // Marks each row of the server's list as alike or not to what was sent. Both sides go
      // through `identityOf`, so their points are compared in the same form. Work that differs
      // only in files or dates counts as alike.
      async find({ input }, server) {
        const wanted = identityOf(input as Sent);
        const { rows, total } = await loadWork(kind, input as Sent, server);
        return firstPage(rows, { limit: MOST, total }, (one) => [kind.id(one), isAlike(identityOf(one), wanted)]);
      },
    },
  );
  const [update] = useEdit(
    kind.update,
    (input: object) => ({ input }),
    { done: ['Success', `${noun} updated successfully!`, 'always'], refused: ['Error', `${noun} was not updated.`] },
    {
      // Gets the current record by its id from the unfiltered list. If it isn't among the rows
      // that were read, the copy at hand is returned.
      async read(work: SetWork, server) {
        const { rows } = kind.read(await server(kind.list, kind.ask({}, { skip: 0, take: MOST })));
        return rows?.find((one) => kind.id(one) === kind.id(work)) ?? work;
      },
      // Brings a record into the shape that a save has, by way of the form's first values. Without
      // this detour, a field that nobody touched could look changed.
      asSent: (work) => asUpdate(kind, work, beginOf(kind, work)),
      together: ['classId', 'sectionIds', 'subjectId'] as never,
    },
  );
  const save = (form: Form) =>
    work
      ? update(work, asUpdate(kind, work, form), { begin })
      : create({ input: kind.toCreate(sentOf(form), form, filesOf(form)) }, { begin });
  const title = `${work ? 'Edit' : 'Add'} ${noun}`;
  return (
    <Sheet title={title} titled={false} open onClose={onClose} closeOnBackdrop={false} height={0.94}>
      <Line apart style={{ paddingLeft: Spacing.base }}>
        <Words heading size="lg" bold>
          {title}
        </Words>
        <Button
          look="plain"
          label="Cancel"
          color={Tones.blue.icon}
          disabled={isOut}
          onPress={() => held.cancel(onClose)}
        />
      </Line>
      <Fields kind={kind} classes={classes} work={work} held={{ ...held, form }} onSave={save} onClose={onClose} />
    </Sheet>
  );
}

/** "Asar 1, 2082 16:30", or "Asar 1, 2082 – Asar 9, 2082" for vacation homework. */
function daysOf({ dueDate, dueTime, startDate, endDate }: Draft) {
  const days = [startDate, dueDate, endDate].map((day) => day && nepaliDate(day));
  // The slice cuts off the seconds: "16:30:00" becomes "16:30".
  return joinParts([joinParts(days, ' – '), dueTime.slice(0, 'HH:mm'.length)], ' ');
}

/**
 * Fields that a kind doesn't have must be empty strings, not undefined: `submit` compares the
 * start and end dates as text for every kind.
 */
const BLANK: Draft = {
  title: '',
  description: '',
  points: '',
  dueDate: '',
  dueTime: '',
  startDate: '',
  endDate: '',
  vacationType: '',
};
const TYPES = Object.entries(VACATION_TYPES).map(([value, label]) => ({ value, label }));

/**
 * `chosen` keeps the section ids as one string joined by commas, unlike the list that is sent.
 */
type Form = Draft & { chosen: Chosen; files: readonly FormFile[] };

/** The first values of the form: those of the work to correct, or those of new work. */
function beginOf(kind: WorkKind, work?: SetWork): Form {
  const files = ((work && kind.files(work)) ?? []).map(keptFile);
  // The order counts: the kind's own first values come after the blanks and replace them. Points
  // of 7.5 become "7.5", and null becomes an empty text.
  return {
    ...BLANK,
    title: work?.title ?? '',
    description: work?.description ?? '',
    points: String(work?.points ?? ''),
    ...(work && kind.begin(work)),
    chosen: chosenIn(work),
    // The school keeps the files of assignments, also those that are removed.
    files: kind.severalFiles ? withoutKeys(files) : files,
  };
}

/**
 * `chosen` is spread first so that the list of section ids replaces the joined text: "a,b" is sent
 * as "a" and "b". Points that give no number are sent as null.
 */
const sentOf = ({ chosen, title, description, points }: Form): Sent => ({
  ...chosen,
  sectionIds: idsIn(chosen.sectionIds),
  title,
  description,
  points: typedMark(points) ?? null,
});
/**
 * Only the name and the address go to the server. What else the form knows of a file, such as
 * `shown`, stays behind.
 */
const filesOf = ({ files }: Form) => files.map(({ fileName, fileUrl }) => ({ fileName, fileUrl }));
/**
 * Used for saving and for `asSent`, so that both give the same shape.
 */
const asUpdate = (kind: WorkKind, work: SetWork, form: Form) =>
  kind.toUpdate({ id: kind.id(work) ?? '', ...sentOf(form) }, form, filesOf(form));

type FieldsProps = WorkFormProps & {
  held: ReturnType<typeof useForm<Form>>;
  onSave: (form: Form) => Promise<unknown>;
};

function Fields({ kind, classes, work, held, onSave, onClose }: FieldsProps) {
  const { noun, words, Days } = kind;
  // `files` is the helper that stores and deletes files. The list of files is `form.files`.
  const { form, change, typed, kept, sending, files } = held;
  // Leaves `form.chosen` itself unchanged. Everything below uses this result, so what is shown is
  // also what is checked and saved.
  const chosen = chosenClass(kind, classes, form.chosen, chosenIn(work));
  // With `onlyOwnClasses`, no lower level is kept on account of fitting the new choice.
  // `chosenClass` doesn't check the subject of such work, so an outdated one has to go here.
  const select = (level: Level, value: string) =>
    change((latest) => ({
      chosen: narrow(
        LEVELS,
        latest.chosen,
        level,
        value,
        (below, next) => !kind.onlyOwnClasses && classes.fits(below, next),
      ),
    }));
  // Work that was saved without points may stay without them.
  const needsPoints = !work || work.points !== null;

  async function submit() {
    // Puts the class, sections and subject beside the other fields for one common check. A section
    // that the chosen class lacks is already gone, so it counts as missing.
    const all = { ...form, ...chosen };
    // The order decides which missing field is named first.
    const required = [...LEVELS, 'title', 'description', 'points', ...(kind.required ?? [])] as const;
    // The values are texts, so points of "0" count as filled in.
    const missing = required.find((key) => !all[key] && (key !== 'points' || needsPoints));
    if (missing) return tell('Error', `Please fill in the ${kind.spell?.(missing) ?? missing} field`);
    // Where `typedMark` gives no number, -1 takes its place and is refused like any negative
    // number. Zero passes, and empty points skip this check.
    if (form.points && (typedMark(form.points) ?? -1) < 0)
      return tell('Error', 'Points must be a number, such as 10 or 7.5');
    // Compares texts, which works for days written year first with a fixed width. Equal days pass,
    // and so do two empty ones.
    if (form.endDate < form.startDate) return tell('Error', 'End date cannot be before start date');
    // The keys leave the draft before sending starts. The request is the same either way, since
    // `filesOf` picks only names and addresses.
    change({ files: withoutKeys(form.files) });
    await held.deliver(onSave({ ...form, chosen }), onClose);
  }
  return (
    <SheetPage
      footer={
        <Button
          label={`${work ? 'Update' : 'Add'} ${words.saves}`}
          busyLabel={work ? 'Updating...' : 'Adding...'}
          busy={sending}
          disabled={files.busy}
          color={Tones.blue.icon}
          onPress={submit}
        />
      }
    >
      {kept}
      <ClassFields kind={kind} classes={classes} chosen={chosen} select={select} />
      {kind.required?.includes('vacationType') ? (
        <Choice
          withNone
          label="Vacation Type *"
          placeholder="Select Vacation Type"
          items={TYPES}
          value={form.vacationType}
          onSelect={(vacationType) => change({ vacationType })}
        />
      ) : null}
      <Field label="Title *" placeholder={`Enter ${noun} title`} {...typed('title')} />
      <Field multiline label="Description *" placeholder={`Enter ${noun} description`} {...typed('description')} />
      <Days draft={form} onChange={change} />
      <Field
        label={needsPoints ? 'Points *' : 'Points'}
        placeholder={words.points}
        inputMode="decimal"
        {...typed('points')}
      />
      <FormFiles
        kind={kind}
        files={form.files}
        onFiles={(next) => change((latest) => ({ files: next(latest.files) }))}
        held={files}
        disabled={files.busy || sending}
      />
    </SheetPage>
  );
}
