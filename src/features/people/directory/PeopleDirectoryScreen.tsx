/*
 * Shows a searchable directory that grows page by page, with one screen behind its three variants.
 * The variant picks the query, the reader and the wording. The typed text and the chosen class and
 * section become the filters of the paged list, and its rows become cards. Pressing a card keeps
 * its person in `open`, which fills the profile sheet. A home position saved there goes into
 * `homes` and is laid over that person when the sheet is drawn.
 */
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import Users from 'lucide-react-native/icons/users';
import { useState } from 'react';
import { View } from 'react-native';
import { GlobalRefreshControl } from '@/common/GlobalRefreshControl';
import { TeacherHeader } from '@/common/headers/roleHeaders';
import type { Point } from '@/common/location/point';
import { figure } from '@/data/ask';
import { GrowingList } from '@/data/GrowingList';
import { usePagedList } from '@/data/paged';
import { ChipRow } from '@/ui/ChipRow';
import { Press } from '@/ui/Press';
import { SearchField } from '@/ui/SearchField';
import { latinDigits } from '@/ui/text';
import { Colors, RoleColors, Spacing } from '@/ui/tokens';
import { useDebounce } from '@/ui/useDebounce';
import { PersonCard } from '../PersonCard';
import { CallButton } from './CallButton';
import { codeOf, idOf, kindOf, type Person, photoOf, placeIn, type Variant } from './kinds';
import { ProfileModal } from './ProfileModal';

const { primary } = RoleColors.Teacher;
/**
 * Serves both as the limit sent to the server and as the page size told to the list, so the two
 * can't differ.
 */
const SIZE = 20;

export const StudentsDirectory = () => <PeopleDirectoryScreen variant="students" />;
export const TeachersDirectory = () => <PeopleDirectoryScreen variant="teachers" />;
export const StaffDirectory = () => <PeopleDirectoryScreen variant="staff" />;

/** The teacher's own students, or the teacher's colleagues. */
function PeopleDirectoryScreen({ variant }: { variant: Variant }) {
  const { query, read, title, hint } = kindOf(variant);
  const [typed, type] = useState('');
  // An empty id means no restriction. Both ids share one state, so that choosing a class can clear
  // the section in the same update.
  const [room, setRoom] = useState({ classId: '', sectionId: '' });
  // Holds the very object that the list passed to `row`, because `homes` is looked up by object
  // identity. A copy with the same id would not find its saved position.
  const [open, setOpen] = useState<Person>();
  // Homes that were saved on this screen. They replace those in the list until it is loaded again.
  const [homes, setHomes] = useState<ReadonlyMap<Person, Point>>(new Map());
  // An empty id spreads to nothing: with class "c7" and no section, the filters hold `searchQuery`
  // and `classId` alone. For teachers and staff both ids stay empty, since the chips need
  // assignments from the students' answer, and their queries declare no such variables.
  const list = usePagedList({
    query,
    filters: {
      searchQuery: useDebounce(latinDigits(typed), 350).trim(),
      ...(room.classId && { classId: room.classId }),
      ...(room.sectionId && { sectionId: room.sectionId }),
    },
    page: (page) => ({ page, limit: SIZE }),
    size: SIZE,
    fetchPolicy: 'network-only',
    read,
    id: idOf,
  });

  // The class buttons stay while another class is loading, and when that fails, so that the teacher can choose again.
  const latest = list.data?.getMyAssignedStudentsDirectory?.assignments;
  const [assignments, setAssignments] = useState(latest);
  // Sets state during rendering, which makes React render again at once. The comparison ends that
  // after one round, and without it the rendering would loop. While `latest` is undefined the
  // earlier assignments stay.
  if (latest && latest !== assignments) setAssignments(latest);

  // `count` is text, hence the comparison with '1' below: "1 person", but "20 people".
  const count = figure(list, list.total ?? 0);
  const all = title.toLowerCase();
  // The chevron does the same as pressing the card, so it is no separate stop for the keyboard.
  // Spreading `homes.get(open)` replaces just the latitude and longitude, and changes nothing when
  // no home was saved. `onMoved` copies the map first, because React ignores an update that passes
  // the same object.
  return (
    <>
      <GrowingList
        list={list}
        reload={<GlobalRefreshControl />}
        id={idOf}
        waiting={`Loading ${all}…`}
        failure={{ title: 'Couldn’t load the directory', retry: 'Try again' }}
        empty={{ icon: Users, title: `No ${all} found`, text: hint }}
        header={
          <>
            <TeacherHeader title={title} subtitle={`${count} ${count === '1' ? 'person' : 'people'}`} />
            <View style={{ gap: Spacing.sm, padding: Spacing.md, paddingBottom: 0 }}>
              <SearchField label={`Search ${title}`} placeholder={`Search ${all}...`} value={typed} onChange={type} />
              {assignments?.length ? <RoomChips assignments={assignments} room={room} onChoose={setRoom} /> : null}
              {/* Keeps room for the classes, so that the students below don't move when they come. */}
              {variant === 'students' && !assignments && list.loading ? <View style={{ height: 44 }} /> : null}
            </View>
          </>
        }
        row={(one) => (
          <PersonCard
            name={one.fullName ?? ''}
            photo={photoOf(one)}
            letters={2}
            size={52}
            notes={[placeIn(variant, one), codeOf(one)].flatMap((note) => note || [])}
            onPress={() => setOpen(one)}
            spoken={`View ${one.fullName ?? ''} profile`}
            actions={
              <>
                <CallButton phone={one.phone} name={one.fullName} />
                <Press accessible={false} tabIndex={-1} onPress={() => setOpen(one)}>
                  <ChevronRight size={20} color={Colors.textTertiary} />
                </Press>
              </>
            }
          />
        )}
      />
      <ProfileModal
        person={open && { ...open, ...homes.get(open) }}
        variant={variant}
        onClose={() => setOpen(undefined)}
        onMoved={(latitude, longitude) =>
          open && setHomes((others) => new Map(others).set(open, { latitude, longitude }))
        }
      />
    </>
  );
}

type Room = { classId: string; sectionId: string };
type Assignment = { [Name in keyof Room | 'className' | 'sectionName']: string | null };
type RoomChipsProps = { assignments: readonly Assignment[]; room: Room; onChoose: (room: Room) => void };

/** Buttons for the classes that the teacher teaches, and for the sections of the chosen class. */
function RoomChips({ assignments, room, onChoose }: RoomChipsProps) {
  // A class that is taught in several sections has several assignments, and the map reduces them
  // to one button. It keeps the first one's place and the last one's name.
  const classes = new Map(assignments.map((one) => [one.classId ?? '', one.className]));
  const sections = new Map(
    assignments.filter((one) => one.classId === room.classId).map((one) => [one.sectionId ?? '', one.sectionName]),
  );
  // An empty value is reserved for the "all" button, so an assignment whose id was null, and
  // became '' above, gets no button. Six A, Six B and Seven A give "All classes", "Six" and
  // "Seven".
  const items = (all: string, names: Map<string, string | null>) => [
    { value: '', label: all },
    ...[...names].flatMap(([value, label]) => (value ? { value, label } : [])),
  ];
  // A section id belongs to one class, so choosing a class clears it. Otherwise the list would be
  // asked for the new class with a section of the old one.
  return (
    <>
      <ChipRow
        scrolls
        label="Class"
        color={primary}
        items={items('All classes', classes)}
        value={room.classId}
        onSelect={(classId) => onChoose({ classId, sectionId: '' })}
      />
      {room.classId ? (
        <ChipRow
          scrolls
          label="Section"
          color={primary}
          items={items('All sections', sections)}
          value={room.sectionId}
          onSelect={(sectionId) => onChoose({ ...room, sectionId })}
        />
      ) : null}
    </>
  );
}
