import type { ComponentProps } from 'react';
import { Select } from '@/ui/Select';
import type { SetWork, WorkKind } from './kinds';
import { type Chosen, type ClassChoices, idsIn, LEVELS, type Level, levelNames } from './useClassChoices';

export const chosenIn = (work: SetWork | undefined): Chosen => ({
  classId: work?.classId ?? '',
  sectionIds: idsIn(work?.sectionIds).join(),
  subjectId: work?.subjectId ?? '',
});

/**
 * The class, sections and subject that the form shows and saves. After another class was chosen, the sections and the subject that it
 * doesn't have are left out.
 */
export function chosenClass(
  { onlyOwnClasses }: WorkKind,
  classes: ClassChoices,
  values: Chosen,
  first: Chosen,
): Chosen {
  const all = idsIn(values.sectionIds);
  const here = all.filter((id) => classes.fits('sectionIds', { ...values, sectionIds: id }));
  return {
    classId: values.classId,
    // Work may be set for sections of several classes. If at least one belongs to this class, all stay until the class is changed.
    sectionIds: (here.length && values.classId === first.classId ? all : here).join(),
    // A teacher's assignment may have a subject that the teacher doesn't teach. It stays until the class or the section is changed.
    subjectId: onlyOwnClasses || classes.fits('subjectId', values) ? values.subjectId : '',
  };
}

type ClassFieldsProps = {
  kind: WorkKind;
  classes: ClassChoices;
  chosen: Chosen;
  select: (level: Level, value: string) => void;
};

export const ClassFields = ({ kind, classes, chosen, select }: ClassFieldsProps) =>
  LEVELS.map((level) => {
    const field = classes.field(level, chosen);
    const ids = idsIn(chosen[level]);
    const isKnown = field.items.some(({ value }) => ids.includes(value));
    return (
      <Choice
        key={level}
        withNone={kind.withNone}
        label={`${levelNames[level]} *`}
        placeholder={`Select ${levelNames[level]}`}
        value={isKnown ? chosen[level] : ''}
        text={classes.name(level, ids)}
        onSelect={(value) => select(level, value)}
        {...field}
      />
    );
  });

type ChoiceProps = ComponentProps<typeof Select> & {
  /** The text to show for a value that is not among the items, such as "A, B" for two sections. */
  text?: string;
  /** Adds the placeholder to the list, as an entry that clears the choice. */
  withNone?: boolean;
};

export function Choice({ withNone, text = '', ...field }: ChoiceProps) {
  const { value = '', items, placeholder } = field;
  const isItem = !value || items.some((one) => one.value === value);
  if (!withNone) return <Select {...field} value={isItem ? value : text} />;
  const others = [{ label: placeholder, value: '' }, ...(isItem ? [] : [{ label: text, value }])];
  return <Select look="filter" {...field} items={[...others, ...items]} />;
}
