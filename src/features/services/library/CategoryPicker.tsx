/*
 * Draws a button with the current category and, while open, a list to choose another from. The
 * parent holds both the chosen id and the open state, and this component only reports changes to
 * them. The answer of the category query is passed in whole, because its loading, error and
 * refetch are shown here as well. A failure appears below the button even when the list is folded.
 */
import Bookmark from 'lucide-react-native/icons/bookmark';
import ChevronDown from 'lucide-react-native/icons/chevron-down';
import ChevronUp from 'lucide-react-native/icons/chevron-up';
import { View } from 'react-native';
import type { ResultOf } from '@/api/graphql';
import type { GET_LIBRARY_CATEGORIES } from '@/api/teacher';
import { amount } from '@/core/money';
import { type Asked, explain, type Received, Waiting } from '@/data/ask';
import { nameAndValue } from '@/platform/heard';
import { Button } from '@/ui/Button';
import { Card, Line } from '@/ui/Card';
import { FailureLine } from '@/ui/ErrorScreen';
import { OptionRow } from '@/ui/OptionRow';
import { ScrollView } from '@/ui/scrolling';
import { Colors, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';

type CategoryPickerProps = {
  /**
   * May still be loading or have failed; the picker works without data and then offers only "All
   * Categories".
   */
  asked: Asked<Received<ResultOf<typeof GET_LIBRARY_CATEGORIES>>>;
  /** The id of the chosen category; an empty text means all. */
  value: string;
  /**
   * Gets an empty text both from "All Categories" and from the Clear button.
   */
  onSelect: (id: string) => void;
  open: boolean;
  /**
   * Called with the state that is wanted next; nothing unfolds until the parent passes it back as
   * `open`.
   */
  onOpen: (open: boolean) => void;
};

/**
 * Serves as the first option and as the button's text when no category is found for the value.
 */
const ALL = 'All Categories';

/** A button with the chosen category. It unfolds the list of categories, each with the number of its books. */
export function CategoryPicker({ asked, value, onSelect, open, onOpen }: CategoryPickerProps) {
  // Without data this is an empty list, so the lines below need no further check.
  const categories = asked.data?.getAllCategory ?? [];
  // An id that isn't in the list, for instance before the categories have arrived, also reads "All
  // Categories". Clear depends on the value alone and is shown even then.
  const chosen = categories.find((one) => one.categoryId === value)?.name ?? ALL;
  const Chevron = open ? ChevronUp : ChevronDown;
  // Choosing always folds the list, also through Clear.
  function choose(id: string) {
    onSelect(id);
    onOpen(false);
  }
  // The waiting sign stands in the open list only until there is data, so loading again keeps the
  // old options in view. The list scrolls inside a height of 200, which keeps a long one from
  // pushing the page away.
  return (
    <View style={{ gap: Spacing.xs }}>
      <Line>
        <Card
          framed
          {...nameAndValue('Category', chosen)}
          aria-expanded={open}
          onPress={() => onOpen(!open)}
          style={{ flex: 1, minHeight: 44, justifyContent: 'center', padding: Spacing.sm }}
        >
          <Line>
            <Bookmark size={16} color={Colors.primary} />
            <Words lines={1} style={{ flex: 1 }}>
              {chosen}
            </Words>
            <Chevron size={18} color={Colors.textSecondary} />
          </Line>
        </Card>
        {value ? <Button look="plain" label="Clear" onPress={() => choose('')} /> : null}
      </Line>
      {asked.failed ? <FailureLine text={explain(asked.error)} onRetry={asked.refetch} of="Category" /> : null}
      {open ? (
        <Card framed style={{ maxHeight: 200, padding: 0, overflow: 'hidden' }}>
          <ScrollView role="group" aria-label="Category">
            <OptionRow title={ALL} chosen={!value} onPress={() => choose('')} />
            {asked.loading && !asked.data ? <Waiting /> : null}
            {categories.map(({ categoryId, name, totalBooks }) => (
              <OptionRow
                key={categoryId}
                title={name}
                note={`${amount(totalBooks)} books`}
                chosen={categoryId === value}
                onPress={() => choose(categoryId ?? '')}
              />
            ))}
          </ScrollView>
        </Card>
      ) : null}
    </View>
  );
}
