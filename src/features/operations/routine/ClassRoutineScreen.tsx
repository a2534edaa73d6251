import FileText from 'lucide-react-native/icons/file-text';
import { ChildCard } from '@/common/people/ChildCard';
import { ChildChoice } from '@/common/people/ChildChoice';

/** Lets a parent choose the child whose lessons of today are shown. */
export const ClassRoutineScreen = () => (
  <ChildChoice hint="Select a student above to view class routine.">
    {(child) => (
      <ChildCard
        child={child}
        route="/(parentScreen)/classRoutine/[id]"
        action={{ icon: FileText, text: 'View Class Routine' }}
      />
    )}
  </ChildChoice>
);
