import { createPersonal } from '@/data/signIn';

type LeaveData<Note = unknown> = {
  /** Whether the leave screen shows its form over the list. The header above that screen opens it. */
  showAddForm: boolean;
  /** The leave note to edit; null for a new one. The app's forms only create new ones so far. */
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
