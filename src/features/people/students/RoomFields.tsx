/*
 * Draws three selects from one table of levels and reports each choice to the caller with its
 * level. The caller holds the chosen room, and its class decides which sections and groups are
 * asked for.
 */
import { useClasses, useGroups, useSections } from '@/common/classes/rooms';
import { useScreenColors } from '@/ui/palette';
import { Select } from '@/ui/Select';

type Room = { class: string; section: string; group: string };
type RoomFieldsProps = { room: Room; onSelect: (level: keyof Room, value: string) => void };

/** The fields that choose a student's class, section and group. */
export function RoomFields({ room, onSelect }: RoomFieldsProps) {
  const { primary } = useScreenColors();
  // The hooks are called on each render, even while no class is chosen, because React needs them
  // in the same order.
  const levels = [
    ['class', 'Class', 'Select class', useClasses()],
    ['section', 'Section', 'Select section', useSections(room.class)],
    ['group', 'Group', 'No group', useGroups(room.class)],
  ] as const;
  // The first item has an empty value, so a choice can be taken back. Section and group stay
  // disabled until there is a class.
  return levels.map(([level, label, none, { items, ...asked }]) => (
    <Select
      look="filter"
      key={level}
      label={label}
      color={primary}
      items={[{ label: none, value: '' }, ...items]}
      value={room[level]}
      onSelect={(value) => onSelect(level, value)}
      isDisabled={level !== 'class' && !room.class}
      {...asked}
    />
  ));
}
