import Users from 'lucide-react-native/icons/users';
import { View } from 'react-native';
import { GET_LEAVE_NOTES_OF_PARENT } from '@/api/parent';
import { useParentStudentStore } from '@/common/people/parentStudent';
import { StudentSelector } from '@/common/people/StudentSelector';
import { usePagedList } from '@/data/paged';
import { Placeholder } from '@/ui/Placeholder';
import { Colors } from '@/ui/tokens';
import { LeaveSheet } from './LeaveForm';
import { LeaveNotesList, leaveNoteId } from './LeaveNotesList';
import { StudentLeaveForm } from './StudentLeaveForm';

/** A parent's leave notes for the chosen child. A button in the header opens the form, which may be for another child. */
export function ParentLeaveNoteManager() {
  const { selectedStudent: child } = useParentStudentStore();
  return (
    <View style={{ flex: 1, backgroundColor: Colors.background }}>
      <StudentSelector />
      {child ? (
        <ParentLeaveNotesList studentId={child.studentId} />
      ) : (
        <Placeholder icon={Users} text="Select a student above to view or apply leave." />
      )}
      <LeaveSheet>
        <StudentLeaveForm />
      </LeaveSheet>
    </View>
  );
}

export { ParentLeaveNoteManager as LeaveApplyScreen };

/** The server sends the notes of all children in one list, so pages are loaded until enough notes of this child are found. */
function ParentLeaveNotesList({ studentId }: { studentId: string | null }) {
  const list = usePagedList({
    query: GET_LEAVE_NOTES_OF_PARENT,
    filters: {},
    page: (page) => ({ page, limit: 10 }),
    size: 10,
    read: ({ leaveNoteOfParent: notes }) => ({ rows: notes.data, total: notes.total }),
    id: leaveNoteId,
    keep: (note) => note.studentId === studentId,
    whole: true,
  });
  return (
    <LeaveNotesList
      list={list}
      count={list.more ? undefined : list.rows.length}
      none="No leave requests have been submitted yet for this student."
    />
  );
}
