import FileText from 'lucide-react-native/icons/file-text';
import type { ComponentProps } from 'react';
import { GrowingList } from '@/data/GrowingList';
import { Placeholder } from '@/ui/Placeholder';
import { Words } from '@/ui/Words';
import { type LeaveNote, LeaveNoteCard } from './LeaveNoteCard';

type LeaveNotesListProps = {
  list: ComponentProps<typeof GrowingList<LeaveNote>>['list'];
  /** The number of leave notes; undefined while it is unknown. */
  count?: number;
  /** The text for an empty list. */
  none: string;
};

export const leaveNoteId = ({ leaveNotesId }: { leaveNotesId: string | null }) => leaveNotesId ?? '';

/** A list of leave notes, for the person who has sent them. */
export const LeaveNotesList = ({ list, count, none }: LeaveNotesListProps) => (
  <GrowingList
    list={list}
    id={leaveNoteId}
    row={(note) => <LeaveNoteCard note={note} />}
    waiting="Loading leave notes..."
    failure={{ title: 'Unable to load leave notes', text: 'Please try again later' }}
    empty={<Placeholder icon={FileText} title="No Leave Notes" text={none} />}
    end={
      count === undefined ? undefined : (
        <Words size="sm" quiet centred>{`${count} leave request${count === 1 ? '' : 's'}`}</Words>
      )
    }
  />
);
