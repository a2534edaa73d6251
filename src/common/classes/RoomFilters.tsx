import { Line } from '@/ui/Card';
import { CustomDropdown } from '@/ui/Select';
import { orAll, useClasses, useGroups, useSections } from './rooms';

export type Room = 'class' | 'section' | 'group';

type RoomFiltersProps = { values: Record<Room, string>; onSelect: (level: Room, value: string) => void };

/** Class, section and group over a list of students, each of them or all. */
export function RoomFilters({ values, onSelect }: RoomFiltersProps) {
  const levels = [
    ['class', 'Class', useClasses()],
    ['section', 'Section', useSections(values.class)],
    ['group', 'Group', useGroups(values.class)],
  ] as const;
  return (
    <Line top>
      {levels.map(([level, label, choices]) => (
        <CustomDropdown
          key={level}
          label={label}
          placeholder="All"
          selectedValue={values[level]}
          onValueChange={(value) => onSelect(level, value)}
          {...orAll(choices)}
        />
      ))}
    </Line>
  );
}
