// In an examination with Result V2 each subject has a mark for attendance and one for projects, besides the written marks.
import ClipboardCheck from 'lucide-react-native/icons/clipboard-check';
import FolderKanban from 'lucide-react-native/icons/folder-kanban';

/** In secondary classes each of the two marks has another name and another full mark than in basic classes. */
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
