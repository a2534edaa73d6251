/*
 * Draws three dropdowns side by side, whose choices come from the hooks in `rooms`. The chosen
 * values stay with the caller, and each pick is handed back together with its level.
 */
import { orAll } from '@/data/choices';
import { Line } from '@/ui/Card';
import { Select } from '@/ui/Select';
import { useClasses, useGroups, useSections } from './rooms';

export type Room = 'class' | 'section' | 'group';

type RoomFiltersProps = { values: Record<Room, string>; onSelect: (level: Room, value: string) => void };

/** Filters a list of students by class, section and group. */
export function RoomFilters({ values, onSelect }: RoomFiltersProps) {
  // The hooks run here, in a fixed order and outside the `map`, as React requires. Sections and
  // groups follow `values.class`.
  const levels = [
    ['class', 'Class', useClasses()],
    ['section', 'Section', useSections(values.class)],
    ['group', 'Group', useGroups(values.class)],
  ] as const;
  return (
    <Line top>
      {levels.map(([level, label, choices]) => (
        <Select
          look="filter"
          key={level}
          label={label}
          placeholder="All"
          value={values[level]}
          onSelect={(value) => onSelect(level, value)}
          {...orAll(choices)}
          style={{ flex: 1 }}
        />
      ))}
    </Line>
  );
}
