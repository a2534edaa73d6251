/*
 * Shows a curriculum as a list of cards, one for each header, that unfold into chapters and their
 * items. `CurriculumTree` holds what is unfolded and passes it to each `HeaderCard`, which builds
 * the tree of its header when open and draws it recursively. A press on a mark goes straight to
 * the caller's `onMark`. Nothing here changes a node, so a completed mark appears when the caller
 * supplies new data.
 */
import BookOpen from 'lucide-react-native/icons/book-open';
import ChevronDown from 'lucide-react-native/icons/chevron-down';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import Circle from 'lucide-react-native/icons/circle';
import CircleCheck from 'lucide-react-native/icons/circle-check';
import type { ComponentProps, ReactElement } from 'react';
import { View } from 'react-native';
import { GrowingList } from '@/data/GrowingList';
import { type Icon, IconButton } from '@/ui/Button';
import { Card, Column, Line } from '@/ui/Card';
import { useUnfolded } from '@/ui/Expandable';
import { IconTitle } from '@/ui/IconTitle';
import { Press } from '@/ui/Press';
import { Colors, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { buildCurriculumTree, type CurriculumHeader, type TreeNode } from './tree';

type Unfolded = ReturnType<typeof useUnfolded>;

/**
 * Both are optional, so a screen for reading can leave them out.
 */
type Marks = {
  /** Marks an item as completed. Without this function, the marks can be seen but not pressed. */
  onMark?: (node: TreeNode) => unknown;
  /** True while a mark is being sent. No other mark can be pressed then. */
  marking?: boolean;
};

type CurriculumTreeProps = Marks &
  Pick<ComponentProps<typeof GrowingList<CurriculumHeader>>, 'list' | 'top' | 'empty' | 'failure'>;

/** The curriculum of a subject. Parts that were unfolded stay unfolded when it is loaded again. */
export function CurriculumTree({ onMark, marking, ...view }: CurriculumTreeProps) {
  // This state lives above the cards, so a card that is taken off the list and drawn again is
  // still unfolded. Headers and chapters have separate sets, so a header and a chapter with the
  // same id don't unfold each other.
  const headers = useUnfolded();
  const chapters = useUnfolded();
  return (
    <GrowingList
      {...view}
      id={({ headerId }) => headerId ?? ''}
      waiting="Loading curriculum…"
      row={(header) => (
        <HeaderCard header={header} headers={headers} chapters={chapters} onMark={onMark} marking={marking} />
      )}
    />
  );
}

type HeaderCardProps = Marks & { header: CurriculumHeader; headers: Unfolded; chapters: Unfolded };

/**
 * One card. `headers` decides whether the card itself is open, and `chapters` which of its
 * chapters are.
 */
function HeaderCard({ header, headers, chapters, onMark, marking }: HeaderCardProps) {
  const open = headers.has(header.headerId);
  const Chevron = open ? ChevronDown : ChevronRight;
  // A closed card doesn't build its tree, which saves the work for headers that nobody has opened.
  // An open card builds it again on each render.
  const nodes = open ? buildCurriculumTree(header) : [];

  // Draws a node and, if it is unfolded, calls itself for the children with the next level. A
  // chapter has level 0, no margin and a bold name; its items have level 1, a margin of 16 and a
  // normal name.
  const renderNode = (node: TreeNode, level: number, at: number): ReactElement => {
    // `children` may be absent for a chapter without items. The empty default then gives a spacer
    // in place of the arrow, so that the names stay in line.
    const { isCompleted, children = [], lessonPlan } = node;
    const name = node.name ?? '';
    // The id alone decides this, so two rows with the same id unfold together, even in different
    // cards.
    const unfolded = chapters.has(node.curriculumId);
    const lessons = lessonPlan?.length ?? 0;
    // A completed item can't be pressed again, and there is no way here to take a mark back. While
    // `marking` is set, all marks are disabled and faded.
    const Mark = isCompleted ? Done : Circle;
    return (
      // The id alone is not enough as a key, since the server may list an item twice.
      <View key={`${node.curriculumId} ${at}`} style={{ marginLeft: INDENT * level }}>
        <Line gap="xs" style={{ minHeight: 44 }}>
          {children.length ? (
            <IconButton
              label={`Items of ${name}`}
              aria-expanded={unfolded}
              icon={unfolded ? ChevronDown : ChevronRight}
              size={18}
              onPress={() => chapters.toggle(node.curriculumId)}
            />
          ) : (
            <View style={{ width: 36 }} />
          )}
          {onMark ? (
            <IconButton
              label={isCompleted ? `Completed: ${name}` : `Mark as completed: ${name}`}
              icon={Mark}
              color={Colors.textTertiary}
              disabled={isCompleted || marking}
              style={marking ? { opacity: 0.4 } : undefined}
              onPress={() => onMark(node)}
            />
          ) : (
            <View
              role="img"
              aria-label={isCompleted ? 'Completed' : 'Not completed'}
              style={{ marginRight: Spacing.xs }}
            >
              <Mark size={22} color={Colors.textTertiary} />
            </View>
          )}
          <Column>
            <Words
              lines={2}
              bold={!level}
              quiet={isCompleted ?? false}
              style={isCompleted ? { textDecorationLine: 'line-through' } : undefined}
            >
              {name}
            </Words>
          </Column>
          {lessons ? <Words size="sm" quiet>{`${lessons} lesson${lessons === 1 ? '' : 's'}`}</Words> : null}
        </Line>
        {unfolded ? children.map((child, place) => renderNode(child, level + 1, place)) : null}
      </View>
    );
  };

  // The whole title row is the button that opens the card. The chapters lie outside it, so
  // pressing a mark or an arrow doesn't close the card.
  return (
    <Card>
      <Press
        role="button"
        aria-label={header.header ?? ''}
        aria-expanded={open}
        onPress={() => headers.toggle(header.headerId)}
        style={({ pressed }) => ({ minHeight: 44, justifyContent: 'center', opacity: pressed ? 0.6 : 1 })}
      >
        <IconTitle icon={BookOpen} tone="indigo" title={header.header}>
          <Chevron size={20} color={Colors.textSecondary} />
        </IconTitle>
      </Press>
      {open ? (
        <View style={{ paddingTop: Spacing.xs, borderTopWidth: 1, borderColor: Colors.border }}>
          {nodes.length ? nodes.map((node, at) => renderNode(node, 0, at)) : <Words quiet>No items</Words>}
        </View>
      ) : null}
    </Card>
  );
}

/**
 * The step for one level. It is multiplied by the level, so chapters stay at the edge.
 */
const INDENT = 16;
/**
 * Takes the size but ignores the colour it is given, so a completed mark stays green although the
 * row passes the same grey for both marks.
 */
const Done: Icon = ({ size }) => <CircleCheck size={size} color={Colors.textOnPrimary} fill={Colors.success} />;
