/*
 * Lets a parent choose a category and write feedback, then sends both to the school. `Fields`
 * keeps the draft and its faults, and checks the draft when Submit is pressed. A valid draft goes
 * to `submit`, and `deliver` gets that promise together with the function that closes the sheet.
 * The categories can change while the form is open, so the chosen one is compared with the current
 * list in every render, and the check and the request use the result of that comparison.
 */
import Send from 'lucide-react-native/icons/send';
import { useState } from 'react';
import type { VariablesOf } from '@/api/graphql';
import { MINE_FEEDBACK, SUBMIT_FEEDBACK } from '@/api/parent';
import { useForm } from '@/core/form';
import type { Outcome } from '@/data/send';
import { firstPage, type Once, useSendOnce } from '@/data/sendOnce';
import { isAlike } from '@/data/server';
import { Button, CancelButton } from '@/ui/Button';
import { Line } from '@/ui/Card';
import { Field } from '@/ui/Field';
import { Select } from '@/ui/Select';
import { CloseButton, Sheet, SheetPage } from '@/ui/Sheet';
import { joinParts } from '@/ui/text';
import { Colors, inkOf, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { ALL, PAGE } from './pages';

/**
 * The check, its message and the counter below the field share this number, so they can't
 * disagree.
 */
const LEAST = 10;
/**
 * The starting values of the form. `Form` is derived from them, so a new field added here is also
 * part of the type.
 */
const EMPTY = { categoryId: '', description: '' };
type Form = typeof EMPTY;
type Faults = Partial<Record<'categoryId' | 'description', string>>;

/**
 * Returns an object without keys when the form is valid. Both fields are checked in one call, so
 * two messages can appear together.
 */
function faultsOf({ categoryId, description }: Form): Faults {
  const faults: Faults = {};
  if (!categoryId) faults.categoryId = 'Please select a category';
  // Trimming is used just to find text without content: 12 spaces give "required". The length is
  // then counted with spaces, like the counter on the screen, so 'Too loud' with 8 characters is
  // too short.
  if (!description.trim()) faults.description = 'Feedback is required';
  else if (description.length < LEAST) faults.description = `Feedback must be at least ${LEAST} characters`;
  return faults;
}

const WORDS: Outcome = {
  done: ['Feedback Submitted', 'Thank you for your feedback!'],
  refused: ['Submission Failed', 'Try again later'],
  failed: ['Submission Error', 'Something went wrong. Please try again.', 'always'],
};

/** Keeps feedback from being sent twice. After a lost answer, the parent's own list tells whether the school has the feedback. */
const once = (
  categories: readonly { value: string; label?: string | null }[],
): Once<VariablesOf<typeof SUBMIT_FEEDBACK>> => ({
  // The input holds the id of the category, which means nothing to a reader, so its label is
  // looked up. An id that isn't in the list gives no label.
  says: ({ input }) =>
    joinParts([categories.find(({ value }) => value === input.categoryId)?.label, input.description], '\n'),
  async find({ input }, server) {
    // Asks for the parent's first page across all categories and without a search text, so that no
    // filter hides the feedback being looked for.
    const { mineFeedback: found } = await server(MINE_FEEDBACK, { page: 1, limit: PAGE, categoryId: ALL, search: '' });
    // A row counts as the same feedback when both its message and its category match. The same
    // words in another category are a different feedback.
    return firstPage(found.feedbacks, { limit: PAGE, total: found.total }, ({ feedbackId, message, category }) => [
      feedbackId,
      isAlike([message, category?.feedbackCategoryId], [input.description, input.categoryId]),
    ]);
  },
});

type FeedbackFormProps = {
  /** The categories in which parents can write today. */
  categories: readonly { feedbackCategoryId?: string | null; name?: string | null }[];
  open: boolean;
  onClose: () => void;
};

/** The form with which a parent writes to the school. */
export const FeedbackForm = ({ open, ...fields }: FeedbackFormProps) => (
  <Sheet
    title="Submit New Feedback"
    titled={false}
    open={open}
    height={0.9}
    closeOnBackdrop={false}
    onClose={fields.onClose}
  >
    <Fields {...fields} />
  </Sheet>
);

function Fields({ categories, onClose }: Omit<FeedbackFormProps, 'open'>) {
  const { form, change, kept, cancel, sending, begin, isOut, deliver } = useForm('feedback', EMPTY);
  // The select and `once` both work with value and label, so the categories are brought into that
  // shape once. A missing id becomes '', the value that also stands for no choice.
  const items = categories.map((one) => ({ value: one.feedbackCategoryId ?? '', label: one.name }));
  // The chosen category may be closed for today while the form is open. Then none is chosen.
  const categoryId = items.some(({ value }) => value === form.categoryId) ? form.categoryId : '';
  const { description } = form;
  const [faults, setFaults] = useState<Faults>({});
  // `once(items)` is built again in each render, so it finds labels in the categories of that
  // render.
  const [submit] = useSendOnce(SUBMIT_FEEDBACK, WORDS, once(items));
  // The close button and Cancel both go through `cancel`, which gets `onClose` to call. Calling
  // `onClose` directly would pass over the form's own handling of a cancelled draft.
  const discard = () => cancel(onClose);

  async function handleSubmit() {
    // The checked `categoryId` replaces the one in the form. If the chosen category has left the
    // list, the parent sees "Please select a category" and nothing is sent.
    const found = faultsOf({ ...form, categoryId });
    setFaults(found);
    // Tests the fields and not the object, because an object without faults is truthy too.
    if (found.categoryId || found.description) return;
    await deliver(submit({ input: { categoryId, description } }, { begin }), onClose);
  }

  return (
    <>
      <Line apart style={{ padding: Spacing.base }}>
        <Words heading size="lg" bold>
          Submit New Feedback
        </Words>
        <CloseButton onClose={discard} />
      </Line>
      <SheetPage>
        {kept}
        <Select
          label="Select Category *"
          items={[{ value: '', label: 'Select a category...' }, ...items]}
          value={categoryId}
          error={faults.categoryId}
          hint={items.length ? undefined : 'No category is open today.'}
          onSelect={(id) => {
            change({ categoryId: id });
            // Removes the message of this field and keeps the other one, which still applies.
            setFaults({ ...faults, categoryId: undefined });
          }}
        />
        <Field
          label="Description *"
          placeholder="Enter your feedback in detail..."
          multiline
          numberOfLines={6}
          frame={{ minHeight: 150 }}
          error={faults.description}
          value={description}
          onChangeText={(text) => {
            change({ description: text });
            // Here the category's message stays. The new text isn't checked before the next
            // Submit, but the counter follows each change.
            setFaults({ ...faults, description: undefined });
          }}
        />
        <Words size="xs" quiet color={description.length < LEAST ? inkOf(Colors.error) : undefined}>
          {`${description.length} / ${LEAST} minimum`}
        </Words>
        <Line>
          <CancelButton disabled={isOut} onPress={discard} />
          <Button label="Submit" icon={Send} busy={sending} onPress={handleSubmit} style={{ flex: 1 }} />
        </Line>
      </SheetPage>
    </>
  );
}
