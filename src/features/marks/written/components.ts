// The two marks that Result V2 has beside the written one.
import ClipboardCheck from 'lucide-react-native/icons/clipboard-check';
import FolderKanban from 'lucide-react-native/icons/folder-kanban';

/** Secondary classes have other names and other full marks for the same two. */
export const components = {
  attendance: {
    mark: 'attendanceMark',
    icon: ClipboardCheck,
    evaluations: 'attendanceEvaluationIds',
    basic: ['Attendance', 'attendanceFullMark'],
    secondary: ['Participation', 'participationFullMark'],
  },
  project: {
    mark: 'projectMark',
    icon: FolderKanban,
    evaluations: 'projectEvaluationIds',
    basic: ['Project', 'projectFullMark'],
    secondary: ['Practical', 'practicalFullMark'],
  },
} as const;
export type ResultV2ComponentKind = keyof typeof components;
