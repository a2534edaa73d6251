import { createPersonal } from '@/data/signIn';

type LeaveData = {
  /** Whether the leave screen shows its form over the list. The header above that screen opens it. */
  showAddForm: boolean;
  setShowAddForm: (showAddForm: boolean) => void;
};

export const useLeaveDataStore = createPersonal<LeaveData>((set) => ({
  showAddForm: false,
  setShowAddForm: (showAddForm) => set({ showAddForm }),
}));
