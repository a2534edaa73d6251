// The three pages on which a parent chooses a child, to see its homework, vacation homework or assignments.

import BookOpen from 'lucide-react-native/icons/book-open';
import Palmtree from 'lucide-react-native/icons/tree-palm';
import { openRoute } from '@/common/openRoute';
import { ChildCard, ChildPhoto } from '@/common/people/ChildCard';
import { ChildChoice } from '@/common/people/ChildChoice';
import { Card } from '@/ui/Card';
import { Fact } from '@/ui/Fact';
import { Press } from '@/ui/Press';
import { RoleColors } from '@/ui/tokens';
import { Words } from '@/ui/Words';

/**
 * Colours the assignment link, the one action that is drawn here and not by ChildCard.
 */
const { primary } = RoleColors.Parent;

/**
 * ChildCard gets the route and the label, and this page adds no navigation of its own. The
 * vacation page below differs only in its texts, icon and route.
 */
export const ChildHomeWork = () => (
  <ChildChoice hint="Select a student above to view homework.">
    {(child) => (
      <ChildCard
        photo
        child={child}
        route="/(parentScreen)/homework/[id]"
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
        route="/(parentScreen)/vaccationHomeWork/[id]"
        action={{ icon: Palmtree, text: 'View Vacation Homework' }}
      />
    )}
  </ChildChoice>
);

/**
 * Builds its own card instead of using ChildCard, with five facts and a link. `??` replaces only
 * null and undefined with 'N/A', so an empty text stays empty. The labels serve as keys and must
 * therefore differ. The link passes `studentId`, which the assignments screen uses in its query,
 * and not `studentGeneratedId`, which is the id shown on the card.
 */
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
          <Fact key={name} apart label={name} value={value ?? 'N/A'} />
        ))}
        <Press
          role="link"
          onPress={() => openRoute('/(parentScreen)/assignments/[id]', { id: child.studentId ?? '' })}
          style={({ pressed }) => ({ minHeight: 44, justifyContent: 'center', opacity: pressed ? 0.6 : 1 })}
        >
          <Words strong centred color={primary}>
            View Assignment
          </Words>
        </Press>
      </Card>
    )}
  </ChildChoice>
);

/**
 * Second names for the same three components. The first names are exported as well, so other
 * modules can import either, and a rename has to consider both.
 */
export {
  Assignment as ParentAssignmentsScreen,
  ChildHomeWork as ParentHomeworkScreen,
  ChildVaccationHomeWork as VaccationHomeWorkScreen,
};
