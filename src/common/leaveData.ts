import { createPersonal } from '@/data/signIn';

type LeaveData<Note = unknown> = {
  /** Whether the leave screen shows its form over the list. The header above that screen opens it. */
  showAddForm: boolean;
  /** The note that the form changes; without one it makes a new one. */
  editLeaveNote: Note | null;
  setShowAddForm: (showAddForm: boolean) => void;
  setEditLeaveNote: (editLeaveNote: Note | null) => void;
};

export const useLeaveDataStore = createPersonal<LeaveData>((set) => ({
  showAddForm: false,
  editLeaveNote: null,
  setShowAddForm: (showAddForm) => set({ showAddForm }),
  setEditLeaveNote: (editLeaveNote) => set({ editLeaveNote }),
}));
