/*
 * Shows the feedback categories page by page and joins searching, adding, editing and deleting.
 * The text from the search box becomes a filter of the numbered list, and the rows that come back
 * are drawn as cards. The add button and a card's pencil both put an object in `edited`, which
 * opens the one form, and clearing it closes the form. Deleting asks for confirmation first, then
 * sends the request and passes its result to `renewed`.
 */
import Pencil from 'lucide-react-native/icons/pencil';
import Plus from 'lucide-react-native/icons/plus';
import Tag from 'lucide-react-native/icons/tag';
import Trash from 'lucide-react-native/icons/trash-2';
import { useState } from 'react';
import { PRINCIPAL_DELETE_FEEDBACK_CATEGORY, PRINCIPAL_GET_FEEDBACK_CATEGORIES } from '@/api/principal';
import { renewed } from '@/data/changes';
import { useNumberedPages } from '@/data/numbered';
import { useSend } from '@/data/send';
import { IconButton } from '@/ui/Button';
import { Card, Column, Line } from '@/ui/Card';
import { confirm } from '@/ui/dialogs';
import { IconTitle } from '@/ui/IconTitle';
import { Page } from '@/ui/Page';
import { useScreenColors } from '@/ui/palette';
import { Colors, Radius, tint } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { type Category, CategoryForm } from './CategoryForm';
import { PAGE, PageSearch, RowPage, totalText, UNEXPLAINED } from './pages';

/** The categories of parents' feedback, which can be added, edited and deleted. */
export function CategoriesTab() {
  const { primary } = useScreenColors();
  const [search, setSearch] = useState('');
  const list = useNumberedPages({
    query: PRINCIPAL_GET_FEEDBACK_CATEGORIES,
    filters: { search },
    // The limit sent to the server and the `size` below must stay the same number. Otherwise the
    // page numbers wouldn't fit the rows that the server puts on a page.
    page: (page) => ({ page, limit: PAGE }),
    size: PAGE,
    // Rows and total are taken from the same answer, because the cards and the count above them
    // describe one search.
    read: ({ getFeedbackCategories: found }) => ({ rows: found.categories, total: found.total }),
  });
  const [remove] = useSend(PRINCIPAL_DELETE_FEEDBACK_CATEGORY, {
    done: ['Success', 'Category deleted', 'always'],
    refused: ['Error', UNEXPLAINED],
  });
  // The category in the open form. Each opening has a new object, so that a late answer to an earlier form doesn't close this one.
  const [edited, setEdited] = useState<Partial<Category>>();
  // Without an id, the form creates a category. An empty object is still truthy, so the form is
  // shown, while `undefined` would hide it.
  const openCreate = () => setEdited({});

  async function handleDelete({ feedbackCategoryId, name }: Category) {
    const sure = await confirm('Delete Category', `Are you sure you want to delete "${name ?? ''}"?`, 'Delete', {
      destructive: true,
    });
    // A declined dialog sends nothing and renews nothing. `renewed` runs after the promise of the
    // deletion resolves, not when the request starts.
    if (sure) await remove({ feedbackCategoryId: feedbackCategoryId ?? '' }).then(renewed);
  }

  // The total is text and not a number, so the singular is chosen by comparing with '1': '1' gives
  // "1 category", '12' gives "12 categories".
  const total = totalText(list);
  return (
    <>
      <Page reload={list.refetch} gap="md">
        <Line>
          <Column>
            <PageSearch placeholder="Search categories…" onSearch={setSearch} />
          </Column>
          <IconButton
            label="New Category"
            icon={Plus}
            color={Colors.textOnPrimary}
            onPress={openCreate}
            style={{ minWidth: 48, minHeight: 48, borderRadius: Radius.md, backgroundColor: primary }}
          />
        </Line>
        <Words strong aria-live="polite">{`${total} ${total === '1' ? 'category' : 'categories'}`}</Words>
        <RowPage
          list={list}
          empty={{ icon: Tag, title: 'No Categories', text: 'Tap + to create your first feedback category.' }}
        >
          {(category) => (
            <CategoryCard
              key={category.feedbackCategoryId}
              category={category}
              onEdit={() => setEdited({ ...category })}
              onDelete={() => handleDelete(category)}
            />
          )}
        </RowPage>
      </Page>
      {edited ? (
        <CategoryForm
          category={edited}
          closeModal={() => setEdited((latest) => (latest === edited ? undefined : latest))}
        />
      ) : null}
    </>
  );
}

type CategoryCardProps = { category: Category; onEdit: () => void; onDelete: () => Promise<void> };

/**
 * The name may be missing. Without the fallbacks in the two labels, a screen reader would say
 * "Edit null" or "Edit undefined".
 */
function CategoryCard({ category: { name, description }, onEdit, onDelete }: CategoryCardProps) {
  const { primary } = useScreenColors();
  return (
    <Card>
      <IconTitle icon={Tag} tone={[tint(primary, '15'), primary]} title={name} text={description} lines={2}>
        <IconButton label={`Edit ${name ?? ''}`} icon={Pencil} size={18} color={Colors.info} onPress={onEdit} />
        <IconButton label={`Delete ${name ?? ''}`} icon={Trash} size={18} color={Colors.error} onPress={onDelete} />
      </IconTitle>
    </Card>
  );
}
