import { ChipRow } from '@/ui/ChipRow';
import { Note } from '@/ui/Note';

type CategoryChipsProps = {
  /** As `choicesOf` gives them. */
  categories: {
    items: readonly { label: string | null; value: string }[];
    error?: string;
    onRetry: () => unknown;
  };
  /** Empty for all. */
  value: string;
  onSelect: (id: string) => void;
};

/** Narrows a list to one category. */
export const CategoryChips = ({ categories: { items, error, onRetry }, value, onSelect }: CategoryChipsProps) => (
  <>
    <ChipRow
      label="Category"
      scrolls
      items={[{ label: 'All', value: '' }, ...items]}
      value={value}
      onSelect={onSelect}
    />
    {error ? <Note text={error} onRetry={onRetry} /> : null}
  </>
);
