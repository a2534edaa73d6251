import { ChipRow } from '@/ui/ChipRow';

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

/** Narrows a list to one category; nothing while there are none. */
export const CategoryChips = ({ categories: { items, error, onRetry }, value, onSelect }: CategoryChipsProps) =>
  items.length || error ? (
    <ChipRow
      label="Category"
      scrolls
      items={items.length ? [{ label: 'All', value: '' }, ...items] : []}
      error={error}
      onRetry={onRetry}
      value={value}
      onSelect={onSelect}
    />
  ) : null;
