import { useState } from 'react';
import type { FilterField } from './FilterAccordion';

type Options<Level extends string> = {
  first?: Partial<Record<Level, string>>;
  /**
   * Whether a level below the `changed` one keeps its value, such as a subject that the new class has too. `values` are the new ones.
   * Without this function every level below is emptied.
   */
  stays?: (level: Level, values: Record<Level, string>, changed: Level) => boolean;
};

type Values<Level extends string> = Record<Level, string>;

/** Gives the values after a choice in one level. If that choice stood there already, it gives the same object. */
export function narrow<Level extends string>(
  levels: readonly Level[],
  values: Values<Level>,
  level: Level,
  value: string,
  stays?: Options<Level>['stays'],
) {
  if (values[level] === value) return values;
  const next: Values<Level> = { ...values, [level]: value };
  for (const below of levels.slice(levels.indexOf(level) + 1))
    if (!stays?.(below, next, level)) next[below] = '' as Values<Level>[Level];
  return next;
}

/**
 * Holds choices that depend on one another, such as class, section and subject: another class empties the section and the subject. `field`
 * makes a level's entry for `FilterAccordion`, with the level's name as its label unless another one is given.
 */
export function useCascade<Level extends string>(levels: readonly Level[], { first, stays }: Options<Level> = {}) {
  const start = () => Object.fromEntries(levels.map((level) => [level, first?.[level] ?? ''])) as Values<Level>;
  const [values, setValues] = useState(start);

  const select = (level: Level, value: string) => setValues((old) => narrow(levels, old, level, value, stays));
  const field = (
    level: Level,
    rest: Omit<FilterField, 'key' | 'label' | 'value' | 'onSelect'> & Partial<FilterField>,
  ): FilterField => ({
    key: level,
    label: level.charAt(0).toUpperCase() + level.slice(1),
    value: values[level],
    onSelect: (value) => select(level, value),
    ...rest,
  });
  return { values, select, field, reset: () => setValues(start()) };
}
