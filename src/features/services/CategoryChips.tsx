import { View } from 'react-native';
import { CHIP, ChipRow } from '@/ui/ChipRow';
import { Note } from '@/ui/Note';

type CategoryChipsProps = {
  /** The categories, as `choicesOf` gives them. */
  categories: {
    items: readonly { label: string | null; value: string }[];
    error?: string;
    onRetry: () => unknown;
  };
  /** The id of the chosen category; an empty text means all. */
  value: string;
  onSelect: (id: string) => void;
};

/** Narrows a list to one category. */
export const CategoryChips = ({ categories: { items, error, onRetry }, value, onSelect }: CategoryChipsProps) => (
  <>
    {/* Keeps the height of the chips, so that nothing below moves when they come. */}
    <View style={{ minHeight: CHIP }}>
      {items.length ? (
        <ChipRow
          label="Category"
          scrolls
          items={[{ label: 'All', value: '' }, ...items]}
          value={value}
          onSelect={onSelect}
        />
      ) : null}
    </View>
    {error ? <Note text={error} onRetry={onRetry} /> : null}
  </>
);
