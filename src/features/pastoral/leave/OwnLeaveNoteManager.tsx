/*
 * Shows the signed-in person's own leave notes in pages of ten, with the sheet for a new
 * application beside the list. The list is handed to useOnFocus for refetching.
 */
import { View } from 'react-native';
import { useOnFocus } from '@/data/changes';
import { usePagedList } from '@/data/paged';
import { Colors } from '@/ui/tokens';
import { GET_OWN_LEAVE_NOTES } from '../documents';
import { LeaveNotesList, leaveNoteId } from './LeaveNotesList';
import { OwnLeaveSheet } from './OwnLeaveForm';

/** The leave notes of the signed-in person. A button in the header opens the form, for roles that may apply. */
export const OwnLeaveNoteManager = () => (
  <View style={{ flex: 1, backgroundColor: Colors.background }}>
    <OwnLeaveNotesList />
    <OwnLeaveSheet />
  </View>
);

export { OwnLeaveNoteManager as LeaveNotesScreen };

function OwnLeaveNotesList() {
  const list = usePagedList({
    query: GET_OWN_LEAVE_NOTES,
    filters: {},
    page: (page) => ({ page, limit: 10 }),
    size: 10,
    read: ({ leaveNoteOfOwn: notes }) => ({ rows: notes.data, total: notes.total }),
    id: leaveNoteId,
    whole: true,
    fetchPolicy: 'network-only',
  });
  useOnFocus(list.refetch);
  // The server's total can be shown as it is, since no loaded row is filtered out here, unlike in
  // the parent's list.
  return <LeaveNotesList list={list} count={list.total} none="You haven't submitted any leave requests yet." />;
}
