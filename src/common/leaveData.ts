import { createPersonal } from '@/data/signIn';

type LeaveData<Note = unknown> = {
  /** Whether the leave screen shows its form over the list. The header above that screen opens it. */
  showAddForm: boolean;
  /** The leave note that the form edits; null when it creates a new one. */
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
