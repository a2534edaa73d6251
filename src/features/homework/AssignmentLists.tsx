import { FlashList } from '@shopify/flash-list';
import CircleCheck from 'lucide-react-native/icons/circle-check';
import FileText from 'lucide-react-native/icons/file-text';
import type { ReactElement } from 'react';
import { View } from 'react-native';
import { useGlobalRefreshControl } from '@/common/GlobalRefreshControl';
import type { Icon } from '@/ui/Button';
import { Card, EmptyCard, Line } from '@/ui/Card';
import { Pill } from '@/ui/Pill';
import { Spacing, tint } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { type AssignmentRecord, isDone } from './work';

type Half = {
  /** Over the cards. */
  title: string;
  /** Of the tile with the number. */
  icon: Icon;
  color: string;
  /** The number again, in a pill beside the title. */
  counted?: boolean;
};

type AssignmentListsProps = {
  assignments: readonly AssignmentRecord[] | null;
  pending: Half;
  completed: Half;
  renderCard: (assignment: AssignmentRecord, done: boolean) => ReactElement;
};

/** The assignments of one student: what is still to do, and below it what is done, each in the server's order. */
export function AssignmentLists({ assignments, pending, completed, renderCard }: AssignmentListsProps) {
  const all = assignments ?? [];
  const halves = [
    {
      ...pending,
      name: 'Pending',
      rows: all.filter((one) => !isDone(one)),
      none: { icon: CircleCheck, title: 'All assignments submitted!' },
    },
    {
      ...completed,
      name: 'Completed',
      rows: all.filter(isDone),
      none: { icon: FileText, title: 'No completed assignments yet.' },
    },
  ];
  return (
    <FlashList
      data={halves.flatMap((half) => [half, ...half.rows])}
      keyExtractor={(item) => ('rows' in item ? item.name : (item.assignmentId ?? ''))}
      getItemType={(item) => ('rows' in item ? 'title' : 'card')}
      refreshControl={useGlobalRefreshControl()}
      contentContainerStyle={{ padding: Spacing.base }}
      ListHeaderComponent={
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
      renderItem={({ item }) => {
        if (!('rows' in item)) return renderCard(item, isDone(item));
        const { title, color, counted, rows, none } = item;
        return (
          <View style={{ gap: Spacing.md, paddingTop: Spacing.lg, paddingBottom: Spacing.md }}>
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
