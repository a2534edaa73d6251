/*
 * Splits the assignments of one student with `isDone` and shows both halves in a single scrolling
 * list. Two tiles at the top give the counts; below them each half has a title row, followed by
 * its cards. Titles and assignments lie in one flat array, and a row is a title if it has a `rows`
 * field. The component keeps no state: the caller chooses headings, icons and colours, and draws
 * the cards.
 */
import CircleCheck from 'lucide-react-native/icons/circle-check';
import FileText from 'lucide-react-native/icons/file-text';
import type { ReactElement } from 'react';
import { View } from 'react-native';
import { GlobalRefreshControl } from '@/common/GlobalRefreshControl';
import type { Icon } from '@/ui/Button';
import { Card, EmptyCard, Line } from '@/ui/Card';
import { List } from '@/ui/List';
import { Pill } from '@/ui/Pill';
import { Spacing, tint } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { type AssignmentRecord, isDone } from './work';

type Half = {
  /** The heading above the cards. */
  title: string;
  /** The icon on the tile that shows the number of assignments. */
  icon: Icon;
  /**
   * Used for the tile's icon and number, and for the pill.
   */
  color: string;
  /** Shows the number also in a pill beside the title. */
  counted?: boolean;
};

type AssignmentListsProps = {
  assignments: readonly AssignmentRecord[];
  pending: Half;
  completed: Half;
  /**
   * `done` is the result of `isDone`, so the caller needn't work it out again.
   */
  renderCard: (assignment: AssignmentRecord, done: boolean) => ReactElement;
};

/** The assignments of one student: what is still to do, and below it what is done, each in the server's order. */
export function AssignmentLists({ assignments, pending, completed, renderCard }: AssignmentListsProps) {
  // Both filters use the same test, so each assignment is in exactly one half and the two counts
  // add up to the total. `name` is the tile's key and also the ID of the title row, so the two
  // names must differ.
  const halves = [
    {
      ...pending,
      name: 'Pending',
      rows: assignments.filter((one) => !isDone(one)),
      none: { icon: CircleCheck, title: 'All assignments submitted!' },
    },
    {
      ...completed,
      name: 'Completed',
      rows: assignments.filter(isDone),
      none: { icon: FileText, title: 'No completed assignments yet.' },
    },
  ];
  // Two pending assignments and a completed one become title, card, card, title, card. An empty
  // half still has its title row, which then carries the text from `none`.
  return (
    <List
      rows={halves.flatMap((half) => [half, ...half.rows])}
      id={(row) => ('rows' in row ? row.name : row.assignmentId)}
      kind={(row) => ('rows' in row ? 'title' : 'card')}
      reload={<GlobalRefreshControl />}
      top={
        <View style={{ flexDirection: 'row', gap: Spacing.md }}>
          {halves.map(({ name, rows, icon: Picture, color }) => (
            <Card key={name} accessible style={{ flex: 1 }}>
              <Picture size={22} color={color} />
              <Words size="2xl" bold color={color}>
                {rows.length}
              </Words>
              <Words quiet>{name}</Words>
            </Card>
          ))}
        </View>
      }
      row={(row, at) => {
        // This test relies on `AssignmentRecord` having no field called `rows`; with one, its
        // cards would be drawn as titles.
        if (!('rows' in row)) return renderCard(row, isDone(row));
        const { title, color, counted, rows, none } = row;
        // `at` is 0 only for the first title, so the second one gets more space above it.
        return (
          <View style={{ gap: Spacing.md, paddingTop: at ? Spacing.lg : Spacing.sm }}>
            <Line>
              <Words heading size="lg" bold>
                {title}
              </Words>
              {counted ? <Pill text={String(rows.length)} colors={[tint(color, '26'), color]} /> : null}
            </Line>
            {rows.length ? null : <EmptyCard {...none} />}
          </View>
        );
      }}
    />
  );
}
