// The three pages on which a parent chooses a child before its work is shown.
import BookOpen from 'lucide-react-native/icons/book-open';
import Palmtree from 'lucide-react-native/icons/tree-palm';
import type { ReactNode } from 'react';
import { Pressable, ScrollView } from 'react-native';
import { ChildCard, ChildPhoto } from '@/shell/ChildCard';
import { openRoute } from '@/shell/openRoute';
import { type SelectedStudent, useParentStudentStore } from '@/shell/parentStudent';
import { StudentSelector } from '@/shell/StudentSelector';
import { Card, Line } from '@/ui/Card';
import { Placeholder } from '@/ui/Placeholder';
import { Colors, RoleColors, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';

const { primary } = RoleColors.Parent;
const pathTo = (folder: string, { studentId }: SelectedStudent) =>
  `/(parentScreen)/${folder}/${encodeURIComponent(studentId ?? '')}`;

type ChoiceProps = { hint: string; children: (child: SelectedStudent) => ReactNode };

/** The choice among the children, and below it what belongs to the chosen one. */
function ChildChoice({ hint, children }: ChoiceProps) {
  const child = useParentStudentStore((state) => state.selectedStudent);
  return (
    <>
      <StudentSelector />
      <ScrollView
        style={{ backgroundColor: Colors.background }}
        contentContainerStyle={{ flexGrow: 1, padding: Spacing.base }}
      >
        {child ? children(child) : <Placeholder icon={BookOpen} text={hint} />}
      </ScrollView>
    </>
  );
}

export const ChildHomeWork = () => (
  <ChildChoice hint="Select a student above to view homework.">
    {(child) => (
      <ChildCard
        photo
        child={child}
        route={pathTo('homework', child)}
        action={{ icon: BookOpen, text: 'View Homework' }}
      />
    )}
  </ChildChoice>
);

export const ChildVaccationHomeWork = () => (
  <ChildChoice hint="Select a student above to view vacation homework.">
    {(child) => (
      <ChildCard
        photo
        child={child}
        route={pathTo('vaccationHomeWork', child)}
        action={{ icon: Palmtree, text: 'View Vacation Homework' }}
      />
    )}
  </ChildChoice>
);

export const Assignment = () => (
  <ChildChoice hint="Select a student above to view assignments.">
    {(child) => (
      <Card>
        <ChildPhoto child={child} size={64} />
        {(
          [
            ['Name:', child.studentName],
            ['Class:', child.studentClass],
            ['Section:', child.studentSection],
            ['Roll No.:', child.studentRollNumber],
            ['Student ID:', child.studentGeneratedId],
          ] as const
        ).map(([name, value]) => (
          <Line key={name} apart>
            <Words quiet>{name}</Words>
            <Words strong>{value ?? 'N/A'}</Words>
          </Line>
        ))}
        <Pressable
          role="link"
          onPress={() => openRoute(pathTo('assignments', child))}
          style={({ pressed }) => ({ minHeight: 44, justifyContent: 'center', opacity: pressed ? 0.6 : 1 })}
        >
          <Words strong centred color={primary}>
            View Assignment
          </Words>
        </Pressable>
      </Card>
    )}
  </ChildChoice>
);

export {
  Assignment as ParentAssignmentsScreen,
  ChildHomeWork as ParentHomeworkScreen,
  ChildVaccationHomeWork as VaccationHomeWorkScreen,
};
