import { useState } from 'react';
import type { FilterField } from './FilterAccordion';

/**
 * Choices that narrow one another, such as class, section and subject: another choice in one level empties those below it. `field`
 * makes the record of a level for the filters; its label is the level's own name unless another one is given.
 */
export function useCascade<Level extends string>(levels: readonly Level[], first: Partial<Record<Level, string>> = {}) {
  type Values = Record<Level, string>;
  const [values, setValues] = useState(
    () => Object.fromEntries(levels.map((level) => [level, first[level] ?? ''])) as Values,
  );

  function select(level: Level, value: string) {
    const emptied = Object.fromEntries(levels.slice(levels.indexOf(level)).map((below) => [below, '']));
    setValues((old) => ({ ...old, ...emptied, [level]: value }));
  }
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
  return { values, select, field };
}
