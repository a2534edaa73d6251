/*
 * Shows a sheet in which a person writes a short notice and publishes it. The modal mounts the
 * form only while it is visible, so the form's hooks start anew at each opening. A press on the
 * button checks the trimmed fields, builds the input for the server and hands the running send to
 * the form together with `onClose`.
 */
import Plus from 'lucide-react-native/icons/plus';
import { useForm } from '@/core/form';
import { schoolNow } from '@/core/schoolTime';
import { Button } from '@/ui/Button';
import { ChipRow } from '@/ui/ChipRow';
import { Field } from '@/ui/Field';
import { appColors, ScreenColors } from '@/ui/palette';
import { Sheet, SheetPage } from '@/ui/Sheet';
import { toast } from '@/ui/toast';
import { Vivid } from '@/ui/tokens';
import { useNoticeCategories } from '../useNotices';
import { useSendNotice } from './useSendNotice';

const BLUE = Vivid.blue;
/**
 * The form and the server input hold the value in small letters: 'High' becomes { value: 'high',
 * label: 'High' }. The default priority in `EMPTY` has to match one of these values.
 */
const priorities = ['High', 'Medium', 'Low'].map((label) => ({ value: label.toLowerCase(), label }));
/**
 * Here the label is also the value that goes into `targetAudience`, so a new wording on a chip
 * changes what the server gets.
 */
const audiences = ['All', 'All Students', 'Teachers', 'Parents', 'Staff'].map((value) => ({ value, label: value }));
const EMPTY = {
  title: '',
  description: '',
  category: '',
  priority: 'medium',
  audience: ['All'] as readonly string[],
};

/** The form for a short notice, which is published at once. */
export const AddNoticeModal = ({ visible, onClose }: { visible: boolean; onClose: () => void }) =>
  visible ? (
    <ScreenColors value={appColors}>
      <NoticeForm onClose={onClose} />
    </ScreenColors>
  ) : null;

function NoticeForm({ onClose }: { onClose: () => void }) {
  const { form, change, typed, kept, sending, begin, deliver } = useForm('short notice', EMPTY);
  const { categories, isLoading, error, onRetry } = useNoticeCategories();
  // `send` gives the text for the success message, or null when the notice is not known to be
  // sent.
  const [send] = useSendNotice({ refused: ['Failed to create notice'], as: 'line' });

  async function handleSaveNotice() {
    const title = form.title.trim();
    const description = form.description.trim();
    // Each check ends the save with one message, so the first gap is the only one told. A title of
    // three spaces is '' after the trim and stops here.
    if (!title) return toast('error', 'Notice title is required');
    if (!description) return toast('error', 'Notice description is required');
    if (!form.audience.length) return toast('error', 'Select at least one audience');
    // The form holds the category's id, but this notice carries its name. An id that is not in the
    // list, such as the '' at the start, gives 'General'. The start is the moment of the press, so
    // two presses give two different starts.
    const notice = {
      title,
      description,
      category: categories.find(({ categoryId }) => categoryId === form.category)?.name || 'General',
      priority: form.priority,
      targetAudience: [...form.audience],
      startDate: schoolNow().toISOString(),
    };
    const sent = await deliver(send(notice, begin), onClose);
    if (sent) toast('success', sent);
  }

  return (
    <Sheet open onClose={onClose} title="Add Notice" centred fixed height={0.85}>
      <SheetPage>
        {kept}
        <Field label="Title *" placeholder="Notice title" {...typed('title')} />
        <Field label="Description *" placeholder="Write the notice details…" multiline {...typed('description')} />
        <ChipRow
          labelled
          label="Category"
          items={categories.map(({ categoryId, name, color }) => ({
            value: categoryId ?? '',
            label: name,
            color: color || BLUE,
          }))}
          value={form.category}
          onSelect={(category) => change({ category })}
          isLoading={isLoading}
          empty={'No categories configured — "General" will be used.'}
          error={error}
          onRetry={onRetry}
        />
        <ChipRow
          labelled
          label="Priority"
          color={BLUE}
          items={priorities}
          value={form.priority}
          onSelect={(priority) => change({ priority })}
        />
        <ChipRow
          labelled
          label="Audience"
          color={BLUE}
          items={audiences}
          value={form.audience}
          onSelect={(audience) => change({ audience })}
        />
        <Button
          label="Publish Notice"
          icon={Plus}
          color={BLUE}
          busy={sending}
          busyLabel="Publishing…"
          onPress={handleSaveNotice}
        />
      </SheetPage>
    </Sheet>
  );
}
