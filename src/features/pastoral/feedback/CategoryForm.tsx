/*
 * Creates or edits one feedback category in a sheet, and the id of the given category decides
 * which. Saving trims the two fields, checks the name, and then starts either `create` or
 * `update`; `deliver` gets the promise together with the function that closes the sheet. Both ways
 * can look at the server's list: creating compares name and description there, because a new
 * category has no id yet, and editing looks for the row with the same id.
 */
import { useState } from 'react';
import type { ResultOf } from '@/api/graphql';
import {
  PRINCIPAL_CREATE_FEEDBACK_CATEGORY,
  PRINCIPAL_GET_FEEDBACK_CATEGORIES,
  PRINCIPAL_UPDATE_FEEDBACK_CATEGORY,
} from '@/api/principal';
import { useForm } from '@/core/form';
import { useEdit } from '@/data/edit';
import { firstPage, useSendOnce } from '@/data/sendOnce';
import { findRow, isAlike } from '@/data/server';
import { Button, CancelButton } from '@/ui/Button';
import { Line } from '@/ui/Card';
import { Field } from '@/ui/Field';
import { Sheet, SheetPage } from '@/ui/Sheet';
import { joinParts } from '@/ui/text';
import { ALL_CATEGORIES, PAGE, UNEXPLAINED } from './pages';

/** The message about what is wrong with a trimmed name. */
function faultOf(name: string) {
  // The empty name is tested first, since it is also shorter than 2 characters and would otherwise
  // get the second message. So '' is "required", 'A' is too short, and 'AB' has no fault.
  if (!name) return 'Category name is required';
  return name.length < 2 ? 'Name must be at least 2 characters' : undefined;
}

/**
 * One row of the query's answer. The type follows the fields that the query asks for, and each
 * `NonNullable` removes a null that would block the step to the next level.
 */
export type Category = NonNullable<
  NonNullable<ResultOf<typeof PRINCIPAL_GET_FEEDBACK_CATEGORIES>['getFeedbackCategories']>['categories']
>[number];

/**
 * Brings a stored category into the shape of the update's input. A description of null becomes '',
 * the same value that `handleSave` gives for an empty field, so the two don't count as different.
 */
const asSent = ({ feedbackCategoryId, name, description }: Partial<Category>) => ({
  feedbackCategoryId: feedbackCategoryId ?? '',
  name: name ?? '',
  description: description ?? '',
});

type CategoryFormProps = {
  /** The category to edit; an empty object creates a new one. */
  category: Partial<Category>;
  closeModal: () => void;
};

/** The form that creates or edits a category of feedback. */
export function CategoryForm({ category, closeModal }: CategoryFormProps) {
  // A missing id means a new category. The title, the button's label and the choice of request all
  // depend on this one value.
  const { feedbackCategoryId } = category;
  const { form, change, typed, begin, isOut, deliver } = useForm(undefined, {
    name: category.name ?? '',
    description: category.description ?? '',
  });
  const [error, setError] = useState<string>();
  // Without the cast, TypeScript would infer `string[]`, which doesn't fit where a pair of title
  // and text is expected.
  const refused = ['Error', UNEXPLAINED] as [string, string];
  const [create, creating] = useSendOnce(
    PRINCIPAL_CREATE_FEEDBACK_CATEGORY,
    { done: ['Success', 'Category created'], refused },
    {
      // Puts the name and the description of the input into one text, with a line break between
      // them.
      says: ({ input }) => joinParts([input.name, input.description], '\n'),
      // Looks for a category that is like the one sent. Each row is turned into its id and whether
      // its name and description match the input.
      async find({ input }, server) {
        const { getFeedbackCategories: found } = await server(PRINCIPAL_GET_FEEDBACK_CATEGORIES, ALL_CATEGORIES);
        return firstPage(found.categories, { limit: ALL_CATEGORIES.limit, total: found.total }, (one) => [
          one.feedbackCategoryId,
          isAlike([one.name, one.description], [input.name, input.description]),
        ]);
      },
    },
  );
  const [update, updating] = useEdit(
    PRINCIPAL_UPDATE_FEEDBACK_CATEGORY,
    (input: ReturnType<typeof asSent>) => ({ input }),
    { done: ['Success', 'Category updated'], refused },
    {
      async read(one: Partial<Category>, server) {
        // Gets one page of the unfiltered list. A search text here could hide the category that is
        // being looked for.
        const ask = async (page: number) => {
          const variables = { page, limit: PAGE, search: '' };
          const { getFeedbackCategories: found } = await server(PRINCIPAL_GET_FEEDBACK_CATEGORIES, variables);
          return { rows: found.categories, total: found.total };
        };
        // Compares ids and not names, because the name is one of the things that an edit changes.
        return findRow(ask, (each) => each.feedbackCategoryId === one.feedbackCategoryId);
      },
      asSent,
    },
  );

  async function handleSave() {
    // Trimming comes before the check, so that spaces don't count: ' A ' becomes 'A' and is
    // refused as too short.
    const input = { name: form.name.trim(), description: form.description.trim() };
    const fault = faultOf(input.name);
    // Also runs when there is no fault, and then removes the message of an earlier attempt.
    setError(fault);
    if (fault) return;
    const saved = feedbackCategoryId
      ? update(category, { feedbackCategoryId, ...input }, { begin })
      : create({ input }, { begin });
    // The two requests give different results, and neither is used here, so the type is `unknown`.
    await deliver<unknown>(saved, closeModal);
  }

  return (
    <Sheet
      open
      title={feedbackCategoryId ? 'Edit Category' : 'New Category'}
      closeOnBackdrop={false}
      onClose={closeModal}
    >
      <SheetPage>
        <Field
          label="Category Name *"
          placeholder="e.g. Teaching Quality"
          error={error}
          value={form.name}
          onChangeText={(name) => {
            change({ name });
            // The message goes away while the user types. The name is checked again at the next
            // save.
            setError(undefined);
          }}
        />
        <Field
          label="Description (optional)"
          placeholder="Brief description of this category…"
          multiline
          {...typed('description')}
        />
        <Line>
          <CancelButton disabled={isOut} onPress={closeModal} />
          <Button
            label={feedbackCategoryId ? 'Update' : 'Create'}
            busy={creating || updating}
            onPress={handleSave}
            style={{ flex: 1 }}
          />
        </Line>
      </SheetPage>
    </Sheet>
  );
}
